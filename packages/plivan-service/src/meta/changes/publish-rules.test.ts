import { expect, test } from 'vitest'
import { reasonNotToRun } from './publish-rules.ts'

test.each([
  ['HALF PRICE, TODAY!', true],
  ['Half price, TODAY', false],
  ['-50% NOW', false],
  // Neither script has capitals.
  ['מבצע סוף שנה', false],
  ['年末セール開催中です', false],
])('"%s" is all in capitals: %s', (headline, shouts) => {
  expect(reasonNotToRun(headline) !== undefined).toBe(shouts)
})
