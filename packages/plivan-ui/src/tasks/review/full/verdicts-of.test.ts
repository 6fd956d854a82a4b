import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { snapshotOf } from '../../../testing/records.ts'
import { runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { verdictsOf } from './verdicts-of.ts'

const OPEN = { disabled: false, isBusy: false, isEdited: false, hasNotes: false, chosen: null }
const sample = {
  step: 'product_samples',
  choices: { label: '', options: [{ id: 'home', label: 'Home' }] },
}

const decided = (variant: Partial<Variant>, standing: Partial<typeof OPEN>) => {
  const execution = runOf('waiting_review', { gate: variant.step ?? 'video' })
  const ticket = { ...snapshotOf('a').ticket, execution }
  const card = { ticket, variant: variantOf('x', variant), waits: true }
  const verdicts = verdictsOf(card, { ...OPEN, ...standing })
  const names = ['canApprove', 'canAsk', 'canSkip'] as const
  return names.filter((name) => verdicts[name])
}

test.each<[string, Partial<Variant>, Partial<typeof OPEN>, string[]]>([
  ['waits', {}, {}, ['canApprove', 'canAsk', 'canSkip']],
  ['stands in an archived chat', {}, { disabled: true }, []],
  ['has a verdict on its way', {}, { isBusy: true }, []],
  ['is being changed in the message box', {}, { isEdited: true }, ['canSkip']],
  ['has notes', {}, { hasNotes: true }, ['canAsk', 'canSkip']],
  ['could not be made', { status: 'failed' }, {}, ['canAsk', 'canSkip']],
  ['shows a product of no category', sample, {}, ['canAsk']],
  ['shows a product that could not be made', { ...sample, status: 'failed' }, {}, []],
])('the decisions available for a result that %s', (_, variant, standing, expected) => {
  expect(decided(variant, standing)).toEqual(expected)
})
