import type { CreditLedgerEntry } from '@plivan/contract/records/credits.ts'
import { dayFrom } from '../shop/dates.ts'

/** The credits that the sample shop has spent and bought, newest first. */
export function buildMockLedger(now: Date): CreditLedgerEntry[] {
  const row = (title: string, amount: number, daysAgo: number, hours: number, minutes: number) => {
    const at = dayFrom(now, -daysAgo)
    at.setHours(hours, minutes)
    return { id: `${daysAgo} ${title}`, title, amount, at: at.toISOString() }
  }
  const month = dayFrom(now, -8).toLocaleDateString('en-US', { month: 'long' })
  return [
    row('Sunset Mosaic · 1 process video', -60, 1, 16, 40),
    row('Coasters · 3 hands-holding images', -18, 3, 11, 2),
    row('Pet Portrait · 4 Valentine’s videos', -240, 3, 9, 30),
    row('Top-up · 500 credits', 500, 4, 9, 15),
    row('Gift season · 12 images', -72, 4, 9, 2),
    row('Pet Portrait · 1 video + version 2', -90, 5, 18, 21),
    row('Pet Portrait · 20 feed images', -120, 6, 14, 10),
    row('Starter Kit · how-to video, 20 s', -60, 7, 10, 5),
    row('Coasters · 10 test reels', -600, 7, 8, 44),
    row(`Plivan plan · ${month} credits`, 2000, 8, 0, 0),
  ]
}
