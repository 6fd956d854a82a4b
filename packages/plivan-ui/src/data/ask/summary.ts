import { errorMessage } from '../../core/errors/api-error.ts'
import { DATA_COPY } from '../data-copy.ts'
import { rangeLabel } from '../entry/range-words.ts'
import type { AdsRange } from '../figures/filters.ts'

const COPY = DATA_COPY.summary

export interface AdsSummary {
  title: string
  /** Double asterisks mark bold text. */
  text: string
  /** The link below the summary. Leads to Campaigns by default. */
  action?: { label: string; route: string }
}

/** The service's summary of a range, or the state of the request for it. */
export function summaryCard(
  range: AdsRange,
  reading: { data?: string | undefined; error: Error | null } | undefined,
): AdsSummary {
  const title =
    range === 'today' || range === 'yesterday' ? COPY.day[range] : COPY.title(rangeLabel(range))
  if (reading?.data !== undefined) return { title, text: reading.data || COPY.nothing }
  return { title, text: reading?.error ? COPY.failed(errorMessage(reading.error)) : COPY.reading }
}
