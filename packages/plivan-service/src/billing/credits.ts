import { CREDITS_CHANGED_EVENT } from '@plivan/contract/events.ts'
import type { Change, Store } from '../store/store.ts'

/** A line of an organisation's credit history. The balance follows from all of them. */
export interface CreditEntry {
  id: string
  organizationId: string
  /** A plan's month replaces what is left of the month before; bought credits stay. */
  kind: 'plan' | 'bought' | 'spent'
  title: string
  /** Above 0 credits came in, below they went out. */
  amount: number
  at: string
  /** The chat that was paid for. What it gets back are the same credits. */
  chatId?: string | undefined
}

type Payer = Pick<CreditEntry, 'organizationId' | 'title' | 'chatId'>

/** What a run costs. A negative amount gives credits back. */
export const spendCredits = (change: Change, payer: Payer, amount: number, from?: string) =>
  enterCredits(change, { ...payer, kind: 'spent', amount: -amount }, from)

export function enterCredits(
  change: Change,
  entry: Omit<CreditEntry, 'id' | 'at'>,
  /** First records may be from an earlier day. */
  at = change.at,
) {
  change.put('creditEntries', { ...entry, id: change.newId('credit'), at }, at)
  change.signal(entry.organizationId, CREDITS_CHANGED_EVENT, {})
}

export const creditsOf = (store: Store, organizationId: string) =>
  countCredits(
    store.all('creditEntries').filter((entry) => entry.organizationId === organizationId),
  )

export function countCredits(entries: Pick<CreditEntry, 'kind' | 'amount' | 'chatId'>[]) {
  let monthly = 0
  let monthlyLeft = 0
  let bought = 0
  /** The bought credits that each chat has taken, and may give back. */
  const taken = new Map<string, number>()
  for (const { kind, amount, chatId = '' } of entries) {
    if (kind === 'plan') monthly = monthlyLeft = amount
    else if (kind === 'bought') bought += amount
    else {
      // The month's credits go first, since they would run out with it. Bought ones come back first.
      const held = taken.get(chatId) ?? 0
      const back = Math.min(Math.max(amount, 0), held)
      const left = monthlyLeft + amount - back
      monthlyLeft = Math.min(Math.max(left, 0), monthly)
      const moved = back + left - monthlyLeft
      bought += moved
      if (chatId) taken.set(chatId, Math.max(0, held - moved))
    }
  }
  return { monthly, monthlyLeft, bought, balance: monthlyLeft + bought }
}
