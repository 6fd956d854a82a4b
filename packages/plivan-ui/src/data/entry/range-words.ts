import { clockWords } from '../../lib/format-time.ts'
import { DATA_COPY as COPY } from '../data-copy.ts'
import type { AdsCompare, AdsRange } from '../figures/filters.ts'

/** "last 7 days", inside a sentence. */
export const rangeLabel = (range: AdsRange) => COPY.ranges[range]

/** "Last 7 days" */
export const rangeTitle = (range: AdsRange) =>
  rangeLabel(range).charAt(0).toUpperCase() + rangeLabel(range).slice(1)

/** The period that a figure is compared with, in words. */
export function adsVsLabel(range: AdsRange, compare: AdsCompare) {
  const words = range === 'today' || range === 'yesterday' ? COPY.against[range] : COPY.against.days
  return words[compare]
}

/** Adds the time at which the numbers were read: "Last 7 days · updated 14:05". */
export function withUpdatedAt(text: string, fetchedAt?: string | null) {
  const time = clockWords(fetchedAt ?? '')
  return time ? `${text} · ${COPY.updated(time)}` : text
}
