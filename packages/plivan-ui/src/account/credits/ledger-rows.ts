import type { CreditLedgerEntry } from '@plivan/contract/records/credits.ts'
import { isoDate, monthDay, startOfDay } from '../../lib/dates.ts'
import { clockTime } from '../../lib/format-time.ts'
import { DAY } from '../../lib/times.ts'

export interface CreditLedgerRow {
  id: string
  /** What it was. */
  t: string
  /** Above 0 credits came in. */
  n: number
  /** Undefined where the service does not tell. */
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
  // Days of 23 and 25 hours count as one.
  const daysBack = Math.round((startOfDay(new Date(now)).getTime() - day.getTime()) / DAY)
  const words = ['Today', 'Yesterday'][daysBack] ?? monthDay(time)
  return {
    when: `${words} · ${clockTime(iso)}`,
    whenIso: isoDate(day),
  }
}
