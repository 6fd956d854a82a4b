import { expect, test } from 'vitest'
import { budgetAskIn } from './budget-ask.ts'

const unclear = { kind: 'unclear' }

test.each([
  ['lower the budget by 20%', { kind: 'percent', percent: 20, direction: 'down' }],
  ['a 20 percent cut', { kind: 'percent', percent: 20, direction: 'down' }],
  ['raise it by $10 a day', { kind: 'by', amount: 10, direction: 'up' }],
  ['add $5', { kind: 'by', amount: 5, direction: 'up' }],
  ['set it to 1,250.50', { kind: 'to', amount: 1250.5, direction: null }],
  ['go from $40 to $55', { kind: 'to', amount: 55, direction: null }],
  ['lower it to €30', { kind: 'to', amount: 30, direction: 'down' }],
  ['$30 a day', { kind: 'to', amount: 30, direction: null }],
  ['raise the budget', { kind: 'quarter' }],
  ['lower the budget', { kind: 'amount', direction: 'down' }],
  // The number may be the difference or the new amount, and only the operator knows which.
  ['give it $10 more a day', unclear],
  ['$10 less', unclear],
  ['raise it, no, lower it by 10', unclear],
  ['from 40% to 55', unclear],
  ['to 1.000', unclear],
  ['to 1,00', unclear],
  ['to 10k', unclear],
  ['to $1.5k', unclear],
  ['to $1,00', unclear],
  ['to 1.299 kr', unclear],
  ['to 1.299,50 kr', { kind: 'to', amount: 1299.5, direction: null }],
  ['to 1 299 kr', { kind: 'to', amount: 1299, direction: null }],
  ['raise by $20 percent', unclear],
  ['lower by 100%', unclear],
  ['from $10 to $20 to $30', unclear],
  ['to $0', unclear],
  ['to -$50', unclear],
  ['budget - $50 a day', { kind: 'to', amount: 50, direction: null }],
])('"%s" asks for %j', (message, ask) => {
  expect(budgetAskIn(message)).toEqual(ask)
})
