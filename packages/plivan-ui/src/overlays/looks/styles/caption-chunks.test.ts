import { expect, test } from 'vitest'
import { chunksOf, JOINER } from './caption-chunks.ts'

test.each([
  ['Get 50% off today at the shop', '50% off', 'Get|50% off|today at the|shop'],
  ['Now $19.99, until 10:30. Be quick!', '', 'Now $19.99 until|10:30|Be quick'],
  ['Handmade extraordinarily well', '', 'Handmade|extraordinarily|well'],
  ['Mugs (new) are here', 'Mugs (new)', 'Mugs (new)|are here'],
  [
    'Buy two, get one free. Link in bio',
    'Buy two, get one free',
    'Buy two, get one free|Link in bio',
  ],
  ['...', 'Free', ''],
])('"%s" is split into spoken lines', (text, offer, lines) => {
  const spoken = chunksOf(text, offer).map((chunk) => chunk.join(' ').replaceAll(JOINER, ' '))
  expect(spoken.join('|')).toBe(lines)
})
