import { ROUTES } from '../../core/routes.ts'
import { ADS_RANGES, type AdsFilters } from '../figures/filters.ts'

type AskedDays = Pick<AdsFilters, 'range' | 'compare'>

/** The address that makes the Data page ask a question once and show the days it is about. */
export const askRoute = (question: string, days?: AskedDays) =>
  `${ROUTES.dataSub('ask')}?${new URLSearchParams({ question, ...days })}`

export const questionInAddress = (search: string) =>
  new URLSearchParams(search).get('question')?.trim() ?? ''

/** The days that the question in an address is about. Undefined for the days already shown. */
export function askedDays(search: string): AskedDays | undefined {
  const asked = new URLSearchParams(search)
  const range = ADS_RANGES.find((known) => known === asked.get('range'))
  return range && { range, compare: asked.get('compare') === 'wow' ? 'wow' : 'pop' }
}
