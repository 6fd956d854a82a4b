import { expect, test } from 'vitest'
import { isPlain } from './match-renders.ts'
test.each([
  ['Set  to $300 a week', false],
  ['Set the monthly budget of  to $600', false],
  ['Spend $500 on  this weekend', false],
  ['Please don’t raise the budget of ', false],
  ["don't raise", false],
  ['Never raise the budget of ', false],
  ['On Friday set  to $50', false],
  ['If it sells well, raise to $50', false],
  ['Set it to $50 until Sunday', false],
  ['Raise the budget of  tomorrow', false],
  ['Do not raise', false],
  ['Raise the budget without going over $50', false],
  ['Set to $50 except on Sundays', false],
  ['Can you raise the budget of  to $50?', true],
  ['make it 48 instead', true],
  ['Lower the budget of  by 20%', true],
  ['Give  $10 more a day', true],
  ['Put $60 a day on ', true],
  ['Double the budget of ', true],
  ['raise it by a quarter', true],
  ['cut  in half', true],
  ['Could you please bump  up to $60 per day, thanks', true],
  ['Increase daily spend to 50 dollars', true],
])('%s %s', (m, e) => {
  expect(isPlain(m)).toBe(e)
})
