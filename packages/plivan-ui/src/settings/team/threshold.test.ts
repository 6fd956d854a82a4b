import { expect, test } from 'vitest'
import { memberSub, roleName } from './members.ts'
import { defaultThreshold, parseThreshold, thresholdError } from './threshold.ts'

const NOT_A_NUMBER = 'Write an amount such as 20 or 12.50.'

test.each([
  ['20', 20, null],
  [' $20.50 ', 20.5, null],
  ['€ 20', 20, null],
  ['1,200', 1200, null],
  ['10,000', 10_000, null],
  ['1,00', null, NOT_A_NUMBER],
  ['12,5', null, NOT_A_NUMBER],
  ['20.555', null, NOT_A_NUMBER],
  ['20 €', null, NOT_A_NUMBER],
  ['10,001', null, 'Write at most $10,000.'],
  ['  ', null, null],
])('the typed amount %o is read as %o', (text, amount, error) => {
  expect(parseThreshold(text, 'USD')).toBe(amount)
  expect(thresholdError(text, 'USD')).toBe(error)
})

test('small budget increases need no approval, even in currencies with large amounts', () => {
  expect(parseThreshold('₩30,000', 'KRW')).toBe(30_000)
  expect(parseThreshold(String(defaultThreshold('VND')), 'VND')).toBe(defaultThreshold('VND'))
})

const MEMBER = { id: 'm', name: 'Ada', email: 'a@b.example', isOwner: false }

test.each([
  [{ role: 'Manager ' }, 'Admin', 'a@b.example'],
  [{ role: 'admin', title: 'ADMIN' }, 'Admin', 'a@b.example'],
  [{ role: 'editor', title: 'Member' }, 'Member', 'a@b.example'],
  [{ role: 'editor', title: ' Photos ' }, 'Member', 'a@b.example · Photos'],
  [{ isOwner: true, status: 'suspended' }, 'Owner', 'a@b.example · suspended'],
])('a member with %o is shown as %s, %s', (facts, role, sub) => {
  const member = { ...MEMBER, ...facts }
  expect([roleName(member), memberSub(member)]).toEqual([role, sub])
})
