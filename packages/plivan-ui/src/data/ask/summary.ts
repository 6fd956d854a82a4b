import { errorMessage } from '../../core/errors/api-error.ts'
import { DATA_COPY } from '../data-copy.ts'
import { rangeLabel } from '../entry/range-words.ts'
import type { AdsRange } from '../figures/filters.ts'

const COPY = DATA_COPY.summary

export interface AdsSummary {
  title: string
  /** Has bold stretches between double asterisks. */
  text: string
  /** Where to go on. Without it the page leads to Campaigns. */
  action?: { label: string; route: string }
}

/** What the service wrote about a range, or how it is going. */
export function summaryCard(
  range: AdsRange,
  reading: { data?: string | undefined; error: Error | null } | undefined,
): AdsSummary {
  const title =
    range === 'today' || range === 'yesterday' ? COPY.day[range] : COPY.title(rangeLabel(range))
  if (reading?.data !== undefined) return { title, text: reading.data || COPY.nothing }
  return { title, text: reading?.error ? COPY.failed(errorMessage(reading.error)) : COPY.reading }
}
