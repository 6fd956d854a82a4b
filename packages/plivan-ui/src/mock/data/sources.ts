import { totalsOfMetrics } from '../../campaigns/entry/totals.ts'
import { specRoute } from '../../core/legacy-address.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { DATA_COPY } from '../../data/data-copy.ts'
import type { AdsRange } from '../../data/figures/filters.ts'
import { type SourcesBlock, textsOf } from '../../data/figures/sources.ts'
import { faceOf, sourceRowShown } from '../../frame/face.ts'
import { moneyText } from '../../lib/figures.ts'
import type { MockAccount } from '../campaigns/campaigns-store.ts'
import { sumOf } from '../figures/draws.ts'
import { soldByMarketing, soldByOtherChannels } from '../figures/sold.ts'
import { valueOver, windowRatio } from '../figures/windows.ts'
import { totalsForRange } from './totals.ts'

const COPY = DATA_COPY.sources

interface Sold {
  sales: number
  orders: number
}

const NONE: Sold = { sales: 0, orders: 0 }

/** The sales by source. Without a connection to Meta, nothing is known about its ads. */
export function adsSources(
  account: MockAccount,
  range: AdsRange,
  now: Date,
  metaConnected: boolean,
): SourcesBlock {
  const ratio = windowRatio(range, now)
  const ads = metaConnected ? soldByAds(account, range, now) : NONE
  const others = soldByMarketing.filter(({ id }) => id !== 'ads')
  const isOneDay = range === 'today' || range === 'yesterday'
  const soldByOthers = isOneDay
    ? shared(others, {
        sales: Math.max(valueOver('sales', range, now) - ads.sales, 0),
        orders: Math.max(valueOver('orders', range, now) - ads.orders, 0),
      })
    : others.map((one) => scaled(one, ratio))
  const soldBy = new Map(others.map(({ id }, at) => [id, soldByOthers[at]]))

  const sources = [
    ...soldByMarketing.map(({ id, name, ico, route }) => ({
      id,
      name,
      ico,
      route: specRoute(route) === ROUTES.data ? '' : specRoute(route),
      off: id === 'ads' && !metaConnected,
      ...(soldBy.get(id) ?? ads),
    })),
    ...soldByOtherChannels.map((source) => ({
      id: source.id,
      name: source.name,
      ico: /zorvel/i.test(source.name) ? ('store' as const) : ('link' as const),
      route: '',
      off: false,
      ...scaled(source, ratio),
    })),
  ]
  const top = Math.max(...sources.map(({ sales }) => sales)) || 1
  // The page hides some rows from sellers, and the total only includes the visible ones.
  const platform = faceOf(usePlivan.getState().session)
  const shown = sources.filter((row) => sourceRowShown(row, platform))
  return {
    rows: sources.map((source) => ({
      ...source,
      ...textsOf(source.orders, source.sales, 'USD'),
      width: Math.round((source.sales / top) * 100),
    })),
    total: moneyText(Math.round(sumOf(shown.map(({ sales }) => sales)))),
    sub: `${COPY.orders(sumOf(shown.map(({ orders }) => orders)))} · every channel`,
  }
}

function soldByAds(account: MockAccount, range: AdsRange, now: Date): Sold {
  const counting = { range, attribution: '7d' } as const
  const { orders, sales } = totalsOfMetrics(totalsForRange(account.ads, counting, now), 0)
  return { orders, sales }
}

/** Scales 30-day figures to a range. A channel without orders has no sales either. */
function scaled({ sales, orders }: Sold, ratio: number): Sold {
  const some = Math.round(orders * ratio)
  return { orders: some, sales: (sales / orders) * some }
}

/** Splits a day's sales among the channels, in proportion to their sales over 30 days. */
function shared(channels: readonly Sold[], day: Sold): Sold[] {
  const all = sumOf(channels.map(({ sales }) => sales))
  const parts = channels.map(({ sales }) => sales / all)
  const largestFirst = parts.map((part, at) => ({ part, at })).toSorted((a, b) => b.part - a.part)
  const orders = parts.map(() => 0)
  let left = day.orders
  for (const { part, at } of largestFirst) {
    orders[at] = Math.min(Math.round(part * day.orders), left)
    left -= orders[at]
  }
  return parts.map((part, at) => {
    const own = (orders[at] ?? 0) + (at === 0 ? left : 0)
    const sales = part * day.sales
    return { orders: own, sales: own === 0 && sales < 1 ? 0 : sales }
  })
}
