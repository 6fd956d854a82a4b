import { pad2 } from './words.ts'

/** Midnight of the same day, in the operator's time zone. */
export const startOfDay = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate())

/** The month and day in the operator's locale, such as "Nov 30". */
export const monthDay = (date: Date) =>
  isolateRtlDate(date.toLocaleDateString(undefined, { month: 'short', day: 'numeric' }))

/**
 * Arabic and Hebrew dates run from right to left. Without marks around them, figures that follow
 * would be mixed into the date: "20 January 2027 · $99" would read "20 $99 · 2027 January".
 */
export const isolateRtlDate = (date: string) =>
  /[\u0590-\u08ff]/.test(date) ? `\u2068${date}\u2069` : date

/** The date in the operator's time zone, not in UTC: "2026-11-30". */
export const isoDate = (date: Date) =>
  [
    String(date.getFullYear()).padStart(4, '0'),
    pad2(date.getMonth() + 1),
    pad2(date.getDate()),
  ].join('-')
