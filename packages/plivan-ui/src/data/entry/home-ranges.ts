import { DATA_COPY } from '../data-copy.ts'

/** The periods that Home offers. */
export const HOME_RANGES = [
  { id: 'today', label: DATA_COPY.home.ranges.today },
  { id: 'yesterday', label: DATA_COPY.home.ranges.yesterday },
  { id: '7', label: DATA_COPY.home.ranges[7] },
  { id: '30', label: DATA_COPY.home.ranges[30] },
  { id: '90', label: DATA_COPY.home.ranges[90] },
] as const

export type HomeRange = (typeof HOME_RANGES)[number]['id']

export const metaRangeOfHome = (range: HomeRange) => (Number(range) > 0 ? `last_${range}d` : range)

export const isOneDay = (range: HomeRange) => range === 'today' || range === 'yesterday'
