import { CREDITS_CHANGED_EVENT } from '@plivan/contract/events.ts'
import type { Change, Store } from '../store/store.ts'

/** An entry in an organisation's credit history. The balance is computed from all entries. */
export interface CreditEntry {
  id: string
  organizationId: string
  /**
   * "plan" grants a month's credits and removes those left from the month before. "bought" credits
   * do not expire. "kept" is for a plan that is replaced by a larger one: the rest of its month is
   * kept, and the credits of its remaining months are added.
   */
  kind: 'plan' | 'bought' | 'kept' | 'spent'
  title: string
  /** Positive for credits received, negative for credits spent. */
  amount: number
  at: string
  /**
   * The chat that the credits were spent on. A refund to this chat returns the kind of credits that
   * it spent.
   */
  chatId?: string | undefined
}

type Payer = Pick<CreditEntry, 'organizationId' | 'title' | 'chatId'>

/** Charges the cost of a run. A negative amount refunds credits. */
export const spendCredits = (change: Change, payer: Payer, amount: number, from?: string) =>
  enterCredits(change, { ...payer, kind: 'spent', amount: -amount }, from)

export function enterCredits(
  change: Change,
  entry: Omit<CreditEntry, 'id' | 'at'>,
  /** Demo records may have an earlier date. */
  at = change.at,
) {
  change.put('creditEntries', { ...entry, id: change.newId('credit'), at }, at)
  change.signal(entry.organizationId, CREDITS_CHANGED_EVENT, {})
}

const entriesOf = (store: Store, organizationId: string): CreditEntry[] =>
  store.all('creditEntries').filter((entry) => entry.organizationId === organizationId)

export const creditsOf = (store: Store, organizationId: string) =>
  countCredits(entriesOf(store, organizationId))

/**
 * Returns the entries, plus one for each month's expired credits, so that the amounts add up to the
 * balance.
 */
export const creditHistory = (store: Store, organizationId: string) =>
  entriesOf(store, organizationId).flatMap((entry, at, entries) => {
    const left = entry.kind === 'plan' ? countCredits(entries.slice(0, at)).monthlyLeft : 0
    const ranOut = { ...entry, id: `${entry.id}-before`, title: UNUSED, amount: -left }
    return [ranOut, entry].filter(({ amount }) => amount !== 0)
  })

const UNUSED = 'Unused credits that expired'

export function countCredits(entries: Pick<CreditEntry, 'kind' | 'amount' | 'chatId'>[]) {
  let monthly = 0
  let monthlyLeft = 0
  let bought = 0
  /** The payments of each chat, by chat id. */
  const payments = new Map<string, Part[]>()
  for (const { kind, amount, chatId = '' } of entries) {
    const paid = payments.get(chatId) ?? []
    if (kind === 'plan') monthly = monthlyLeft = amount
    else if (kind === 'bought') bought += amount
    else if (kind === 'kept') {
      bought += monthlyLeft + amount
      monthlyLeft = 0
    } else if (amount < 0) {
      // Monthly credits are spent first, because they expire.
      const ofMonth = Math.min(-amount, monthlyLeft)
      const others = -amount - ofMonth
      monthlyLeft -= ofMonth
      bought -= others
      const parts = [
        { credits: ofMonth, isBought: false },
        { credits: others, isBought: true },
      ]
      payments.set(chatId, [...paid, ...parts])
    } else {
      const ofMonth = amount - takeBack(paid, amount)
      // If a refund exceeds what was spent of the current month's credits, the rest was paid in an
      // earlier month. The rest does not expire, like bought credits.
      const back = Math.min(ofMonth, monthly - monthlyLeft)
      monthlyLeft += back
      bought += amount - back
    }
  }
  return { monthly, monthlyLeft, bought, balance: monthlyLeft + bought }
}

interface Part {
  credits: number
  isBought: boolean
}

/** Takes credits back from the latest payments and returns how many of them were bought. */
function takeBack(paid: Part[], credits: number) {
  let left = credits
  let bought = 0
  while (left > 0) {
    const part = paid.pop()
    if (!part) break
    const back = Math.min(left, part.credits)
    if (back < part.credits) paid.push({ ...part, credits: part.credits - back })
    if (part.isBought) bought += back
    left -= back
  }
  return bought
}
