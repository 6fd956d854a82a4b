import { expect, test } from 'vitest'
import { initialsOf } from './initials.ts'
import { submitShortcutLabel } from './shortcuts.ts'
import { ordinal, pad2, plural, queuePlace } from './words.ts'

test('ordinals have the right English ending', () => {
  const places = [0, 1, 2, 3, 4, 11, 12, 13, 21, 22, 111].map(ordinal)
  expect(places.join(' ')).toBe('0th 1st 2nd 3rd 4th 11th 12th 13th 21st 22nd 111th')
  expect(queuePlace(22)).toBe('22nd in line')
})

test('only the number one takes the singular', () => {
  expect([plural(1, 'sale'), plural(0, 'sale'), pad2(9), pad2(12)]).toEqual([
    '1 sale',
    '0 sales',
    '09',
    '12',
  ])
})

test('the send shortcut uses the key names of the platform', () => {
  expect(
    [{ mac: true }, { mac: true, shift: true }, { mac: false }, { mac: false, shift: true }].map(
      submitShortcutLabel,
    ),
  ).toEqual(['⌘↩', '⌘⇧↩', 'Ctrl+↩', 'Ctrl+Shift+↩'])
})

test.each([
  ['shop', 'SH'],
  ['blue harbour', 'BH'],
  ['  north sea   fish ', 'NF'],
  ['x', 'X'],
  ['🌿 fern', '🌿F'],
  ['   ', '?'],
  [undefined, '?'],
])('the initials of %s are %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials)
})
