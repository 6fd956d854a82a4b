import { expect, test } from 'vitest'
import { z } from 'zod'
import { readLeniently } from './read-leniently.ts'

const Schema = z.object({
  id: z.string(),
  kind: z.enum(['ad', 'upload']).default('ad'),
  price: z.number().nullable(),
  look: z.enum(['light', 'dark']).optional(),
  code: z.string().min(2).regex(/^m/).optional(),
  tags: z.array(z.string()).default([]),
  parts: z
    .array(z.object({ size: z.int(), notes: z.array(z.object({ text: z.string() })) }))
    .default([]),
})
const whole = { id: 'a', kind: 'ad', price: 3, tags: [], parts: [] }

test.each<[string, object, object, string[]]>([
  ['missing is null', { price: undefined }, { price: null }, []],
  ['null is missing', { kind: null, look: null, tags: null, parts: null }, {}, []],
  ['a number that is none', { price: '3' }, { price: null }, ['price']],
  ['a new word', { kind: 'film', look: 'sepia' }, {}, ['kind', 'look']],
  ['a value with two faults', { code: 'x' }, {}, ['code']],
  ['entries of a list', { tags: [1, 'x', null, {}, 'y'] }, { tags: ['x', 'y'] }, ['tags']],
  [
    'the entry of an inner list',
    { parts: [{ size: 1, notes: [{ text: 'x' }, { text: 7 }, { text: 'y' }] }] },
    { parts: [{ size: 1, notes: [{ text: 'x' }, { text: 'y' }] }] },
    ['text', 'notes'],
  ],
  [
    'a record that needs what cannot be read',
    {
      parts: [
        { size: 1.5, notes: [] },
        { size: 2, notes: 'none' },
        { size: 3, notes: [] },
      ],
    },
    { parts: [{ size: 3, notes: [] }] },
    ['size', 'notes', 'parts'],
  ],
])('%s', (_, change, read, lost) => {
  const answer = { ...whole, ...change }
  const before = structuredClone(answer)
  expect(readLeniently(Schema, answer)).toEqual({ data: { ...whole, ...read }, lost })
  expect(answer).toEqual(before)
})

test.each([[{ ...whole, id: 7 }], [null], ['<html>'], [[whole]]])('%j cannot be read', (answer) => {
  expect(readLeniently(Schema, answer)).toBeNull()
})
