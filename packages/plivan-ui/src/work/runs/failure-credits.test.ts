import { expect, test } from 'vitest'
import { failureCreditsLine, failureLine, failureNext } from './failure-credits.ts'
import type { Failure } from './failure-text.ts'

test.each<[Failure, string, string | null, string | null]>([
  [
    { failureCode: 'not_enough_credits', creditsNeeded: 450, creditsLeft: 156 },
    'Not enough credits: 450 needed, 156 left · nothing to refund',
    'There is nothing to refund.',
    null,
  ],
  [
    { failureCause: 'took_too_long', creditsReturned: 80 },
    'Took too long · 80 credits back',
    'Your 80 credits are back.',
    'Make it again.',
  ],
  [
    // A run that could not start refunds nothing, so only the held credits are mentioned.
    { failureCode: 'could_not_start', creditsReturned: 5, creditsHeld: 60 },
    'Could not start · 60 credits kept for the next try',
    'Your 60 credits stay with it: it goes on without a new charge.',
    'Make it again.',
  ],
  [
    {
      failureCode: 'not_enough_credits',
      failureCause: 'service_error',
      creditsReturned: 0,
      creditsHeld: 60,
    },
    'Our fault · 60 credits kept for the next try',
    'Your 60 credits stay with it: making it again costs nothing extra.',
    'Make it again in a few minutes.',
  ],
  [
    { failureCause: 'service_overloaded' },
    'Our fault',
    'Making it again costs nothing extra.',
    'Make it again in a few minutes.',
  ],
  [{ failureCode: 'restarted' }, 'Our fault', null, 'Make it again.'],
  [{}, 'Not finished', null, 'Make it again.'],
])('the failure %j reads "%s"', (failure, line, credits, next) => {
  expect([failureLine(failure), failureCreditsLine(failure), failureNext(failure)]).toEqual([
    line,
    credits,
    next,
  ])
})
