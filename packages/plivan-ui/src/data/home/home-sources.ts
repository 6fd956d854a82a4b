import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { specRoute } from '../../core/legacy-address.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { DATA_COPY } from '../data-copy.ts'
import { type FlowsResults, mockOtherSources, mockSources } from '../entry/sales-sources.ts'
import { flowsAdd } from '../figures/sources.ts'

const { home: COPY, sources: SOURCES } = DATA_COPY

export interface HomeSource {
  id: string
  name: string
  ico: IconName | null
  sales: number
  orders: number
  route: string | null
  /** Set if there are no figures to show. */
  dash?: true
  /** Set if the amount is in another currency and so not in the totals. */
  currency?: string
}

interface SourcesInput extends FlowsResults {
  totals: Pick<MetaMetrics, 'purchases' | 'purchaseValue'>
  /** The range in words. */
  window: string
  currency: string
}

/** Shows where the shop's sales came from and how much marketing contributed. */
export function realHomeBreakdown(input: SourcesInput) {
  const { totals, window, currency, flows, recording } = input
  const meta = { sales: Math.round(totals.purchaseValue), orders: totals.purchases }
  const counted = flows && flowsAdd(input, currency) ? flows : { recovered: 0, orders: 0 }
  const total = {
    sales: meta.sales + counted.recovered,
    orders: meta.orders + counted.orders,
  }

  const sourceOf = ({ id, name, ico, route }: (typeof mockSources)[number]): HomeSource => {
    const own = { id, name, ico, route: specRoute(route) }
    if (id === 'ads') return { ...own, ...meta }
    if (id !== 'flows' || !flows) return { ...offSource(id, name), ico }
    if (recording) {
      return { ...own, name: `${name} · ${SOURCES.recorded}`, sales: 0, orders: 0, dash: true }
    }
    const sold = { sales: flows.recovered, orders: flows.orders }
    return { ...own, ...sold, ...(!flowsAdd(input, currency) && { currency: flows.currency }) }
  }

  return {
    window,
    marketing: mockSources.map(sourceOf),
    marketingTotal: total,
    other: mockOtherSources.map(({ name }, index) => offSource(`other-${index}`, name)),
    total,
    share: flows && !recording ? COPY.sharedByMetaAndFlows : COPY.sharedByMeta,
    currency,
  }
}

const offSource = (id: string, name: string): HomeSource => ({
  id,
  name: `${name} · ${SOURCES.notConnected}`,
  ico: null,
  sales: 0,
  orders: 0,
  route: null,
})
