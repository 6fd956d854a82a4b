import { IDLE_EXECUTION, type TicketExecution } from '@plivan/contract/records/execution.ts'
import { expect, test } from 'vitest'
import { failureText } from './failure-text.ts'

test.each<[Partial<TicketExecution>, string]>([
  [
    { failureCode: 'not_enough_credits', creditsNeeded: 450, creditsLeft: 156 },
    'Not enough credits: 450 needed, 156 left',
  ],
  [
    { failureCode: 'not_enough_credits', failureCause: 'service_error' },
    'Something went wrong on our side',
  ],
  [
    { failureCode: 'page_blocked', failureCause: 'took_too_long' },
    'The product page could not be read',
  ],
  [{ failureCode: 'restarted' }, 'Something went wrong on our side'],
  [{}, 'This could not be finished'],
])('the failure %j reads "%s"', (more, text) => {
  expect(failureText({ ...IDLE_EXECUTION, ...more })).toBe(text)
})
