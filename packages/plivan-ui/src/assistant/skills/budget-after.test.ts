import { budgetAskIn } from '@plivan/contract/reading/budget-ask.ts'
import { expect, test } from 'vitest'
import { budgetAfter } from './budget-after.ts'

test.each([
  [10, 'raise the budget', 13],
  // Rounding to a whole amount would lower the budget.
  [1.1, 'raise the budget', 1.38],
  [50, 'lower by 20%', 40],
  [12.5, 'raise by 10%', 13.75],
  [0, 'raise by 10%', null],
  [0, 'set it to 20', 20],
])('a budget of %d after "%s" is %s', (current, message, after) => {
  expect(budgetAfter(current, budgetAskIn(message))).toBe(after)
})
