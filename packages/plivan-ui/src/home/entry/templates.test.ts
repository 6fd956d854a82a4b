import { expect, test } from 'vitest'
import { TEMPLATE_CLIPS } from './template-clips.ts'
import { template, templateById, templateIndustryName, workedStat } from './templates.ts'

const SEED = { id: 'a', name: 'A', words: 'Like this', clip: '', poster: '' }

test.each([
  [{ industry: 'beauty', type: 'comment-reply', mine: true }, /^9 of our winning beauty .* 510 o/],
  [{ industry: 'beauty', type: 'flip', mine: true }, /^One of our winning videos$/],
  [{ industry: 'beauty', type: 'macro', example: true }, /^Example ad/],
  [{ industry: 'home-decor', type: 'macro' }, /^Sells in home$/],
  [{ industry: 'home', type: 'macro', stat: 'New' }, /^New$/],
])('%j says why it is a good start', (seed, stat) => {
  expect(template({ ...SEED, ...seed }).stat).toMatch(stat)
})

test('an industry without a short name shows the name from the catalogue', () => {
  expect([templateIndustryName('food'), templateIndustryName('fragrance')]).toEqual([
    'Food & drink',
    'Home fragrance',
  ])
  expect(workedStat('places', 'pov')).toBeNull()
})

test('every film belongs to a template', async () => {
  const ids = Object.keys(TEMPLATE_CLIPS)
  expect(ids).toHaveLength(12)
  for (const id of ids) {
    expect(templateById(id)).toMatchObject({ clip: expect.stringMatching(/mp4/) })
    expect(await TEMPLATE_CLIPS[id]?.()).toMatch(/^data:video\/mp4;base64,/)
  }
  expect(templateById('unknown')).toBeUndefined()
})
