import { expect, test } from 'vitest'
import {
  adLimitNote,
  autonomyFamilies,
  autonomyLabel,
  autonomyModeFor,
  type AutonomySubject,
  parseLevels,
} from './levels.ts'

const on = { kind: 'campaign', on: true, creative: true, daily: 10 } as const

test.each<[string, AutonomySubject, boolean]>([
  ['a budget that rises by 8', { kind: 'budget', from: 20, to: 28 }, true],
  ['a budget that falls by 10', { kind: 'budget', from: 20, to: 10 }, true],
  ['a budget that rises by 15', { kind: 'budget', from: 20, to: 35 }, false],
  ['a pause', { kind: 'campaign' }, true],
  ['ads on 10 a day', on, true],
  ['ads on 10.5 a day', { ...on, daily: 10.5 }, false],
  ['ads on an unknown budget', { kind: 'campaign', on: true, creative: true }, false],
  ['ads that Meta has nothing to show for', { ...on, creative: false }, false],
  ['a flow without a discount', { kind: 'flow' }, true],
  ['a flow with one', { kind: 'flow', discount: true }, false],
  ['a draft', { kind: 'video' }, true],
])('%s is within the limits: %s', (_, subject, isWithin) => {
  const all = (level: string) =>
    parseLevels(
      Object.fromEntries(
        ['creatives', 'budgets', 'flows', 'campaigns', 'emails'].map((family) => [family, level]),
      ),
    )
  expect(autonomyModeFor(all('suggest'), subject)).not.toBe('auto')
  expect(autonomyModeFor(all('act'), subject) === 'auto').toBe(isWithin)
  expect(autonomyModeFor(all('auto'), subject)).toBe('auto')
})

test('nothing is done automatically to the operator’s own tasks, or without permission', () => {
  const levels = parseLevels({ budgets: 'act', campaigns: 'auto', flows: 'always' })
  expect(levels).toMatchObject({ budgets: 'act', flows: 'suggest', creatives: 'suggest' })
  expect(autonomyModeFor(levels, { kind: 'own' })).not.toBe('auto')
  expect(autonomyLabel(levels)).toBe('Autonomy · 2 of 5 on')
  expect(autonomyLabel(parseLevels(null))).toBe('Autonomy · suggest only')
})

test('limits are shown in the account’s currency', () => {
  expect(adLimitNote({ ...on, daily: 30 }, 'EUR')).toBe(
    'Runs on €30 a day, above the €10 a day of your limit',
  )
  expect(autonomyFamilies('EUR')[1]?.limit).toBe('Changes up to €10 a day · asks above that')
})
