import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { DATA_COPY } from '../../data/data-copy.ts'
import { rangeTitle } from '../../data/entry/range-words.ts'
import { breakdownRowOf, type BreakdownTable } from '../../data/figures/breakdown.ts'
import type { AdsFilters } from '../../data/figures/filters.ts'
import type { MockAccount } from '../campaigns/campaigns-store.ts'
import { md } from '../shop/dates.ts'
import { filteredTotals } from './totals.ts'

const COPY = DATA_COPY.breakdown

type Share = readonly [name: string, share: number]

/** The share of each of the last seven days, oldest first. */
const DAY_SHARES = [0.12, 0.13, 0.15, 0.16, 0.14, 0.17, 0.13]
const AGE: readonly Share[] = [
  ['Women · 35–44', 0.31],
  ['Women · 25–34', 0.27],
  ['Women · 45–54', 0.18],
  ['Men · 35–44', 0.13],
  ['Men · 25–34', 0.11],
]
const GEO: readonly Share[] = [
  ['United States', 0.58],
  ['United Kingdom', 0.27],
  ['Portugal', 0.15],
]

export function adsBreakdown(account: MockAccount, filters: AdsFilters, now: Date): BreakdownTable {
  const { breakdown: by, range } = filters
  const totals = filteredTotals(account, filters, now)
  const rowsOf = (shares: readonly Share[]) =>
    shares.map(([name, share], index) => breakdownRow(name, share, totals, index))
  const head = COPY.heads[by]
  if (by !== 'day') return { by, head, meta: '', rows: rowsOf(by === 'age' ? AGE : GEO) }
  if (range === 'today' || range === 'yesterday') {
    const day = md(now, range === 'today' ? 0 : -1)
    return { by, head, meta: '', rows: rowsOf([[`${rangeTitle(range)} · ${day}`, 1]]) }
  }
  const days = DAY_SHARES.length
  const part = Math.min(1, days / Number(range))
  const shares = DAY_SHARES.map((share, at): Share => [md(now, at + 1 - days), share * part])
  const meta = range === '7' ? '' : COPY.lastDays(days)
  return { by, head, meta, rows: rowsOf(shares).toReversed() }
}

/** A row with its share of the totals. `index` varies the ratios slightly from row to row. */
function breakdownRow(name: string, share: number, totals: MetaMetrics, index: number) {
  const isAll = share === 1
  const vary = (step: number) => share * (isAll ? 1 : 1 + step)
  const metrics: MetaMetrics = {
    ...totals,
    spend: totals.spend * share,
    purchases: Math.round(totals.purchases * vary(((index % 2) - 0.5) * 0.1)),
    purchaseValue: totals.purchaseValue * vary(((index % 3) - 1) * 0.15),
    impressions: Math.round(totals.impressions * share),
    clicks: Math.round(totals.clicks * vary(((index % 4) - 1.5) * 0.06)),
    addToCarts: Math.round(totals.addToCarts * share),
  }
  return breakdownRowOf(name, metrics, totals.spend, 'USD')
}
