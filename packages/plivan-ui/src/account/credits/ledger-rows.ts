import type { CreditLedgerEntry } from '@plivan/contract/records/credits.ts'
import { isoDate, monthDay, startOfDay } from '../../lib/dates.ts'
import { clockTime } from '../../lib/format-time.ts'
import { DAY } from '../../lib/times.ts'

export interface CreditLedgerRow {
  id: string
  /** What the credits were for, or where they came from */
  t: string
  /** The number of credits, negative if they were spent */
  n: number
  /** Undefined if the service does not say. */
  bought: boolean | undefined
  when: string
  whenIso: string
}

export const creditsLedgerRows = (
  entries: readonly CreditLedgerEntry[],
  now = Date.now(),
): CreditLedgerRow[] =>
  entries.map(({ id, title, amount, at, bought }) => {
    return { id, t: title, n: amount, bought, ...whenOf(at, now) }
  })

export function whenOf(iso: string, now: number) {
  const time = new Date(iso)
  if (Number.isNaN(time.getTime())) return { when: '', whenIso: '' }
  const day = startOfDay(time)
  // Rounded, because a day can have 23 or 25 hours.
  const daysBack = Math.round((startOfDay(new Date(now)).getTime() - day.getTime()) / DAY)
  const words = ['Today', 'Yesterday'][daysBack] ?? monthDay(time)
  return {
    when: `${words} · ${clockTime(iso)}`,
    whenIso: isoDate(day),
  }
}
