import { clockTime } from '../../lib/format-time.ts'
import { DAY, HOUR, MINUTE } from '../../lib/times.ts'

/** The time since a check: "5 min ago", "yesterday", "Mar 5". */
export function checkedAgo(iso: string, now = Date.now()) {
  const time = Date.parse(iso)
  if (Number.isNaN(time)) return ''
  const age = Math.max(0, now - time)
  if (age < MINUTE) return 'just now'
  if (age < HOUR) return `${Math.floor(age / MINUTE)} min ago`
  if (age < DAY) return `${Math.floor(age / HOUR)} h ago`
  if (age < 2 * DAY) return 'yesterday'
  return new Date(time).toLocaleDateString('en-US', { month: 'short', day: 'numeric' })
}

/** Older shop links may give a date in words and without a year, which browsers place in 2001. */
export const isIsoTime = (text: string) => /^\d{4}-\d\d-\d\d/.test(text)

/**
 * The time of a shop's last sync: "9:05" today, otherwise "Mar 5", with the year if it was not this
 * year.
 */
export function syncedAt(iso: string, now = Date.now()) {
  const time = new Date(iso)
  const today = new Date(now)
  if (!isIsoTime(iso) || Number.isNaN(time.getTime())) return ''
  if (time.toDateString() === today.toDateString()) return clockTime(iso)
  const isThisYear = time.getFullYear() === today.getFullYear()
  return time.toLocaleDateString('en-US', {
    month: 'short',
    day: 'numeric',
    ...(!isThisYear && { year: 'numeric' }),
  })
}
