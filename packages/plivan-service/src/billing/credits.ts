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
}

/** What a run costs. A negative amount gives credits back. */
export const spendCredits = (
  change: Change,
  organizationId: string,
  amount: number,
  what: string,
  from?: string,
) => enterCredits(change, { organizationId, kind: 'spent', title: what, amount: -amount }, from)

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

export function countCredits(entries: Pick<CreditEntry, 'kind' | 'amount'>[]) {
  let monthly = 0
  let monthlyLeft = 0
  let bought = 0
  for (const { kind, amount } of entries) {
    if (kind === 'plan') monthly = monthlyLeft = amount
    else if (kind === 'bought') bought += amount
    else {
      // The month's credits go first, since they would run out with it.
      const left = monthlyLeft + amount
      monthlyLeft = Math.min(Math.max(left, 0), monthly)
      bought += left - monthlyLeft
    }
  }
  return { monthly, monthlyLeft, bought, balance: monthlyLeft + bought }
}
