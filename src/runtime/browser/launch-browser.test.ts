import { expect, test } from 'vitest'
import { startFailure } from './launch-browser.ts'

test.each([
  ['DevTools remote debugging is disallowed by the system admin.\n', /policy of this computer/],
  ['[1:2:ERROR] Missing X server or $DISPLAY\nThe platform failed to initialize.', /no display/],
  ['first\nNo space left on device\n', /cannot keep its files in \/data/],
  ['Failed to create a ProcessSingleton for your profile directory.', /its files in \/data/],
  ['first\nThe profile is broken\n', /: The profile is broken$/],
  ['', /could not open the window\.$/],
])('%j becomes one plain sentence', (said, sentence) => {
  expect(startFailure(said, '/data').message).toMatch(sentence)
})
