import { pad2 } from './words.ts'

/** Midnight of the same day, in the operator's time zone. */
export const startOfDay = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate())

/** "Nov 30" in the operator's own locale. */
export const monthDay = (date: Date) =>
  date.toLocaleDateString(undefined, { month: 'short', day: 'numeric' })

/** "2026-11-30", in the operator's time zone and not in UTC. */
export const isoDate = (date: Date) =>
  [
    String(date.getFullYear()).padStart(4, '0'),
    pad2(date.getMonth() + 1),
    pad2(date.getDate()),
  ].join('-')
