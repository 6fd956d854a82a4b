import { CREDITS_CHANGED_EVENT } from '@plivan/contract/events.ts'
import type { Change, Store } from '../store/store.ts'

/** A line of an organisation's credit history. The balance follows from all of them. */
export interface CreditEntry {
  id: string
  organizationId: string
  /**
   * A plan's month replaces what is left of the month before; bought credits stay. So does what is left
   * of a plan that gives way to a larger one: "kept" adds the credits of its months to come.
   */
  kind: 'plan' | 'bought' | 'kept' | 'spent'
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

const entriesOf = (store: Store, organizationId: string): CreditEntry[] =>
  store.all('creditEntries').filter((entry) => entry.organizationId === organizationId)

export const creditsOf = (store: Store, organizationId: string) =>
  countCredits(entriesOf(store, organizationId))

/** The entries, with those for credits that ran out with their month, so that all add up. */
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
  /** By chat. */
  const payments = new Map<string, Part[]>()
  for (const { kind, amount, chatId = '' } of entries) {
    const paid = payments.get(chatId) ?? []
    if (kind === 'plan') monthly = monthlyLeft = amount
    else if (kind === 'bought') bought += amount
    else if (kind === 'kept') {
      bought += monthlyLeft + amount
      monthlyLeft = 0
    } else if (amount < 0) {
      // The month's credits go first, since they would run out with it.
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
      // What a new month has no room for was paid in an earlier one, and stays like bought credits.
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

/** Takes credits out of the latest payments. Gives how many of them were bought. */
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
