import { expect, test } from 'vitest'
import { opensBrowserPart } from './keys.ts'

const none = { ctrlKey: false, metaKey: false, shiftKey: false, altKey: false }

test.each([
  ['a new tab', { key: 't', ctrlKey: true }, true, true],
  ['a private window', { key: 'N', ctrlKey: true, shiftKey: true }, true, true],
  ['a letter', { key: 't' }, true, false],
  ['copying', { key: 'c', ctrlKey: true }, true, false],
  ['a letter typed with the right Alt key', { key: 's', ctrlKey: true, altKey: true }, true, false],
  ['the inspector, for a developer', { key: 'I', ctrlKey: true, shiftKey: true }, true, false],
  ['the inspector, for an operator', { key: 'F12' }, false, true],
])('%s', (_, pressed, developerTools, stopped) => {
  expect(opensBrowserPart({ ...none, ...pressed }, developerTools)).toBe(stopped)
})
