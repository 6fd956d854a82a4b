import type { Session } from '@plivan/contract/records/session.ts'
import { z } from 'zod'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { DAY } from '../../../lib/times.ts'
import { creditsAdapter } from '../../entry/credits.ts'

const ChoiceSchema = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('plan'), plan: z.string(), interval: z.enum(['month', 'year']) }),
  z.object({ kind: z.literal('credits'), credits: z.number() }),
])

/** A payment page that was opened. It may be paid after this window has closed. */
const StartedCheckoutSchema = z.object({
  choice: ChoiceSchema,
  /** Identifies the purchase to the server, so that it is never made twice. */
  key: z.string(),
  startedAt: z.number(),
  /** What the account had before, so that the payment's effect can be recognised. */
  before: z.object({
    plan: z.string().nullable(),
    /** The id of the newest history line that added credits. */
    added: z.string().optional(),
  }),
  /** The amounts of credits that the opened pages sell. */
  amounts: z.array(z.number()).default([]),
})

export type CheckoutChoice = z.infer<typeof ChoiceSchema>
export type StartedCheckout = z.infer<typeof StartedCheckoutSchema>

const StoredSchema = z.array(StartedCheckoutSchema)

/** Identifies the signed-in account in this device's storage. */
export const accountKey = ({ organizationId, user }: Session) =>
  `${organizationId ?? ''}:${user.id}`

function storageKey() {
  const { session } = usePlivan.getState()
  return session && `marketing-plivan:checkouts:${accountKey(session)}`
}

/** The checkouts of the last day that are not known to be paid, at most one of each kind. */
export function startedCheckouts(now = Date.now()): StartedCheckout[] {
  const key = storageKey()
  if (!key) return []
  try {
    const stored = StoredSchema.safeParse(JSON.parse(localStorage.getItem(key) ?? '[]'))
    return stored.success ? stored.data.filter(({ startedAt }) => now - startedAt < DAY) : []
  } catch {
    return []
  }
}

export const startedCheckout = (kind: CheckoutChoice['kind']) =>
  startedCheckouts().find(({ choice }) => choice.kind === kind)

/** The same choice keeps its key, so that the server opens the same payment page again. */
export function checkoutKey(choice: CheckoutChoice) {
  const held = startedCheckout(choice.kind)
  return held && isSameChoice(held.choice, choice) ? held.key : crypto.randomUUID()
}

const isSameChoice = (a: CheckoutChoice, b: CheckoutChoice) =>
  JSON.stringify(ChoiceSchema.parse(a)) === JSON.stringify(ChoiceSchema.parse(b))

/** Stores what the account has now, so that a later payment can be recognised. */
export function keepCheckout(choice: CheckoutChoice, key: string) {
  const held = startedCheckout(choice.kind)
  const [newest] = creditsAdapter.get().getSnapshot().ledgers.added
  const before = {
    plan: usePlivan.getState().session?.plan ?? null,
    // Keeps the older id, because an earlier payment page may have been paid by now.
    added: held?.before.added ?? newest?.id,
  }
  const sold = choice.kind === 'credits' ? [choice.credits] : []
  const amounts = [...(held?.amounts ?? []), ...sold]
  store([...checkoutsExcept(choice.kind), { choice, key, startedAt: Date.now(), before, amounts }])
}

export const forgetCheckout = (kind: CheckoutChoice['kind']) => store(checkoutsExcept(kind))

const checkoutsExcept = (kind: CheckoutChoice['kind']) =>
  startedCheckouts().filter(({ choice }) => choice.kind !== kind)

function store(checkouts: StartedCheckout[]) {
  const key = storageKey()
  if (!key) return
  try {
    if (checkouts.length > 0) localStorage.setItem(key, JSON.stringify(checkouts))
    else localStorage.removeItem(key)
  } catch {
    // Without storage the window cannot announce the purchase later. The server still has it.
  }
}
