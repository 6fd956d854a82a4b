import { GOOD_RETURN } from '@plivan/contract/order-worth.ts'
import { isForSales } from '@plivan/contract/records/is-for-sales.ts'
import { AD_FIGURES } from '../figures/tally.ts'
import type { NamedRow } from './figures-in-words.ts'
import type { Insights } from './insights-answer.ts'

type Levels = Pick<Insights, 'campaigns' | 'ads'>

/** Returns everything that a question can name: campaigns, ads, and ad sets with unique names. */
export function rowsIn({ campaigns, ads }: Levels): NamedRow[] {
  const rows = [...campaigns, ...sumsByName(ads)]
  const adSets = campaigns.flatMap(({ adsets }) => adsets)
  const namesakes = (name: string) => [...rows, ...adSets].filter((row) => row.name === name)
  return [...rows, ...adSets.filter(({ name }) => namesakes(name).length === 1)]
}

/** Adds up the rows of the same name. A video that runs in several ad sets has an ad in each. */
export function sumsByName(rows: readonly NamedRow[]): NamedRow[] {
  const sums = new Map<string, NamedRow['metrics']>()
  for (const { name, metrics } of rows) {
    const before = sums.get(name)
    const sum = { ...metrics }
    for (const figure of AD_FIGURES) sum[figure] += before?.[figure] ?? 0
    sum.roas = sum.spend > 0 ? sum.purchaseValue / sum.spend : null
    sum.frequency = sum.reach > 0 ? sum.impressions / sum.reach : null
    sums.set(name, sum)
  }
  return [...sums].map(([name, metrics]) => ({ name, metrics }))
}

/** Leaves out the ads and campaigns with these ids, except those that sell well. */
export function without(ids: ReadonlySet<string>, { campaigns, ads }: Levels): Levels {
  const isKept = ({ id, metrics }: Levels['ads' | 'campaigns'][number]) =>
    !ids.has(id) || (metrics.roas ?? 0) >= GOOD_RETURN
  return { campaigns: campaigns.filter(isKept), ads: ads.filter(isKept) }
}

/** Returns the campaigns whose goal is sales, and their ads. */
export function forSales({ campaigns, ads }: Levels): Levels {
  const selling = campaigns.filter(isForSales)
  const ids = new Set(selling.map(({ id }) => id))
  return { campaigns: selling, ads: ads.filter(({ campaignId }) => ids.has(campaignId)) }
}
