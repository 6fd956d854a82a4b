import type { Insights } from '@plivan/contract/records/insights.ts'
import { DATA_COPY as COPY } from '../data-copy.ts'
import type { AdsFilters } from './filters.ts'
import { deltaOf, isChartMetric, KEY_METRICS, shareText, textOf } from './measures.ts'

export interface KeyMetric {
  id: (typeof KEY_METRICS)[number]['id']
  label: string
  hint: string
  value: string
  /** The size of the change. Empty if there is nothing to compare with. */
  delta: string
  direction: 'up' | 'down' | null
  good: boolean
  /** Whether the chart can show the figure. `selected` means that it does now. */
  charted: boolean
  selected: boolean
}

export const realKeyMetrics = (
  { totals, previous, currency }: Insights,
  { metric }: Pick<AdsFilters, 'metric'>,
): KeyMetric[] =>
  KEY_METRICS.map((measure) => {
    const { id, valueOf, good } = measure
    const { label, hint } = COPY.measures[id]
    const value = valueOf(totals)
    const change = deltaOf(value, valueOf(previous))
    const charted = isChartMetric(id)
    return {
      id,
      label,
      hint,
      value: textOf(measure, value, currency),
      ...changeOf(change),
      good: !change || change > 0 === (good === 'up'),
      charted,
      selected: charted && metric === id,
    }
  })

function changeOf(change: number | null): Pick<KeyMetric, 'delta' | 'direction'> {
  if (change === null) return { delta: '', direction: null }
  const size = shareText(change)
  if (size === '0%') return { delta: COPY.same, direction: null }
  return { delta: size, direction: change > 0 ? 'up' : 'down' }
}
