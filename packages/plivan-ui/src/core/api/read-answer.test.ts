import { expect, test, vi } from 'vitest'
import { z } from 'zod'
import { readAnswer } from './read-answer.ts'

const Schema = z.object({
  total: z.int(),
  items: z.array(z.object({ id: z.string(), tags: z.array(z.string()) })),
})

test('unreadable parts of an answer are left out and logged', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  const items = [{ id: 'a', tags: [] }, { id: 'b', tags: ['x', 7] }, null]
  expect(readAnswer(Schema, { total: 4, items }, 'GET /api/x')).toEqual({
    total: 4,
    items: [items[0], { id: 'b', tags: ['x'] }],
  })
  expect(warn).toHaveBeenCalledOnce()
})

test.each([[{ items: [] }], [{ total: 1, items: 'none' }], [null], ['<html>']])(
  'the answer %j cannot be read',
  (answer) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined)
    expect(() => readAnswer(Schema, answer, 'GET /api/x')).toThrow('cannot be read')
  },
)

test('a web page is not accepted as an answer, even where the answer may be empty', () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  expect(readAnswer(Schema.nullish(), undefined, 'POST /api/meta/budget')).toBeUndefined()
  expect(() => readAnswer(Schema.nullish(), '<html>', 'POST /api/meta/budget')).toThrow(
    'may have worked',
  )
})
