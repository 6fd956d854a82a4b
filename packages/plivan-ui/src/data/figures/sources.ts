import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { specRoute } from '../../core/legacy-address.ts'
import { ROUTES } from '../../core/routes.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { currencyCode } from '../../lib/affixes.ts'
import { moneyText } from '../../lib/figures.ts'
import { DATA_COPY } from '../data-copy.ts'
import {
  type FlowsResults,
  mockOtherSources,
  mockSources,
  NO_FLOWS,
} from '../entry/sales-sources.ts'

const COPY = DATA_COPY.sources

interface SourceRow {
  id: string
  name: string
  ico: IconName
  /** Empty if the row has no link. */
  route: string
  /** True if the channel is not connected. */
  off: boolean
  /** The amounts that the row adds to the total. */
  orders: number
  sales: number
  salesText: string
  ordersText: string
  /** As a percentage of the largest row. */
  width: number
}

export interface SourcesBlock {
  rows: SourceRow[]
  total: string
  sub: string
}

interface SourcesInput extends FlowsResults {
  totals: Pick<MetaMetrics, 'purchases' | 'purchaseValue'>
  metaConnected: boolean
  currency: string
  /** False for the figures of one campaign, which leave out emails. */
  isWholeShop: boolean
}

/** Money in another currency is shown but never added up. */
export const flowsAdd = ({ flows, recording }: FlowsResults, currency: string) =>
  flows !== null && !recording && currencyCode(flows.currency) === currencyCode(currency)

export function realSources({ isWholeShop, ...whole }: SourcesInput): SourcesBlock {
  const input = isWholeShop ? whole : { ...whole, ...NO_FLOWS }
  const { metaConnected, currency, flows, recording } = input
  const sources = mockSources.filter(({ id }) => isWholeShop || id !== 'flows')
  const rows = [
    ...sources.map((source) => sourceRow(source, input)),
    ...mockOtherSources.map(({ name }, index) => ({
      ...OFF,
      id: `other-${index}`,
      name,
      ico: /zorvel/i.test(name) ? ('store' as const) : ('link' as const),
    })),
  ]
  const top = Math.max(...rows.map(({ sales }) => sales)) || 1
  const isCounted = metaConnected || flowsAdd(input, currency)
  const sum = (field: 'sales' | 'orders') => rows.reduce((total, row) => total + row[field], 0)
  return {
    rows: rows.map((row) => ({ ...row, width: Math.round((row.sales / top) * 100) })),
    total: isCounted ? moneyText(Math.round(sum('sales')), currency) : '-',
    sub: [
      COPY.orders(sum('orders')),
      flows && !recording ? COPY.ofMetaAndFlows : COPY.ofMeta,
      COPY.rest,
    ].join(' · '),
  }
}

const OFF = { route: '', off: true, orders: 0, sales: 0, salesText: '-', ordersText: '' }

function sourceRow(
  { id, name, ico, route }: (typeof mockSources)[number],
  input: Omit<SourcesInput, 'isWholeShop'>,
): Omit<SourceRow, 'width'> {
  const { totals, metaConnected, currency, flows, recording } = input
  const own = { id, name, ico }
  const to = specRoute(route)
  const on = { ...own, off: false, route: to === ROUTES.data ? '' : to }
  if (id === 'ads' && metaConnected) {
    const { purchases: orders, purchaseValue: sales } = totals
    return { ...on, orders, sales, ...textsOf(orders, sales, currency) }
  }
  if (id !== 'flows' || !flows) return { ...own, ...OFF }
  if (recording) return { ...on, orders: 0, sales: 0, salesText: '-', ordersText: COPY.recorded }
  const { orders, recovered: sales } = flows
  if (flowsAdd(input, currency))
    return { ...on, orders, sales, ...textsOf(orders, sales, currency) }
  const { salesText, ordersText } = textsOf(orders, sales, flows.currency)
  const inOwnCurrency = sales > 0 ? `${salesText} ${currencyCode(flows.currency)}` : salesText
  return { ...on, orders: 0, sales: 0, salesText: inOwnCurrency, ordersText }
}

export const textsOf = (orders: number, sales: number, currency: string) => ({
  salesText: sales > 0 ? moneyText(Math.round(sales), currency) : '-',
  ordersText: orders > 0 ? COPY.orders(orders) : '',
})
