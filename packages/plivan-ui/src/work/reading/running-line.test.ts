import { expect, test } from 'vitest'
import { metaWaitLabel } from './running-line.ts'

const NOW = Date.parse('2026-03-02T09:00:00Z')

test.each([
  [30, 2, 'Waiting for Meta · checking again in less than a minute (try 2 of 4)'],
  [90, null, 'Waiting for Meta · checking again in 2 min'],
  [-5, null, 'Waiting for Meta · checking again now'],
  [null, null, 'Waiting for Meta'],
])('%s seconds before try %s of Meta a run says "%s"', (seconds, attempt, label) => {
  const notBefore = seconds === null ? null : new Date(NOW + seconds * 1000).toISOString()
  expect(metaWaitLabel({ notBefore, try: attempt, tryMax: 4 }, NOW)).toBe(label)
})
