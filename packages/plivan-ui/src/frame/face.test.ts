import { expect, test } from 'vitest'
import { chatPageName, faceOf, platformOf, settingsSectionShown } from './face.ts'

test('a session without a platform is shown as "ads", while its platform stays unknown', () => {
  expect(platformOf({})).toBeNull()
  expect(faceOf({})).toBe('ads')
  expect(chatPageName(faceOf(null))).toBe('Generate')
  expect(chatPageName('enterprise')).toBe('AI create')
})

test('only a company has a team and rules in its settings', () => {
  const sections = ['account', 'team', 'rules']
  const shown = (platform: 'ads' | 'enterprise') =>
    sections.filter((id) => settingsSectionShown(id, platform))
  expect(shown('ads')).toEqual(['account'])
  expect(shown('enterprise')).toEqual(sections)
})
