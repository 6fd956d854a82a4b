import { ROUTES } from '../../core/routes.ts'
import { ADS_RANGES, type AdsFilters } from '../figures/filters.ts'

type AskedDays = Pick<AdsFilters, 'range' | 'compare'>

/** The page Data, which asks this question once as it opens, and shows the days that it is about. */
export const askRoute = (question: string, days?: AskedDays) =>
  `${ROUTES.dataSub('ask')}?${new URLSearchParams({ question, ...days })}`

export const askedIn = (search: string) => new URLSearchParams(search).get('question')?.trim() ?? ''

/** Undefined for a question that is about the days in sight. */
export function askedDays(search: string): AskedDays | undefined {
  const asked = new URLSearchParams(search)
  const range = ADS_RANGES.find((known) => known === asked.get('range'))
  return range && { range, compare: asked.get('compare') === 'wow' ? 'wow' : 'pop' }
}
