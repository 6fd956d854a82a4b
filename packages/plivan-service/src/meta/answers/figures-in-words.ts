import type { AdBooks } from './ad-books.ts'
import type { Insights } from './insights-answer.ts'
import { forSales, sumsByName, without } from './named-rows.ts'

/** A campaign, an ad or a day with its figures. */
export interface NamedRow {
  name: string
  metrics: Insights['totals']
}

/**
 * Summarises the figures in a few sentences, with the most important ones between double asterisks.
 * `judged` are the figures that tell which ads pay off, for those that have spent enough.
 */
export function summaryOf(
  insights: Insights,
  judged: Insights,
  { minSpend, early }: Pick<AdBooks, 'minSpend' | 'early'>,
) {
  const { currency, totals, ads } = insights
  const money = moneyIn(currency)
  const [best] = adsThatSold(sumsByName(ads))
  const [worst] = sumsByName(without(early(judged), forSales(judged)).ads)
    .filter(losesMoney(minSpend))
    .toSorted(bySpend)
  const sentences = [
    `Your ads brought in **${money(totals.purchaseValue)}** and cost **${money(totals.spend)}**.`,
    salesChange(insights),
    best && `**${best.name}** sells best, at ${money(costOf(best))} a purchase.`,
    worst && `**${worst.name}** cost ${money(worst.metrics.spend)} and brought in less.`,
  ]
  return sentences.filter(Boolean).join(' ')
}

/** Formats an amount as the pages do: without decimals from 100 on, or if the currency has none. */
export const moneyIn = (currency: string) => (amount: number) => {
  const style = { style: 'currency', currency, currencyDisplay: 'narrowSymbol' } as const
  const isWhole = Math.abs(amount) >= 100 || Number.isInteger(amount)
  return amount.toLocaleString('en-US', { ...style, ...(isWhole && { maximumFractionDigits: 0 }) })
}

export const purchasesIn = (count: number) =>
  count === 1 ? '1 purchase' : `${count.toLocaleString('en-US')} purchases`

const costOf = ({ metrics }: NamedRow) => metrics.spend / metrics.purchases

export const losesMoney =
  (minSpend: number) =>
  ({ metrics: { spend, purchaseValue } }: NamedRow) =>
    spend > minSpend && spend > purchaseValue

export const bySpend = (a: NamedRow, b: NamedRow) => b.metrics.spend - a.metrics.spend

/** Returns the ads that sold, sorted by most purchases and then by lowest cost per purchase. */
export const adsThatSold = <Ad extends NamedRow>(ads: Ad[]) =>
  ads
    .filter(({ metrics }) => metrics.purchases > 0)
    .toSorted((a, b) => b.metrics.purchases - a.metrics.purchases || costOf(a) - costOf(b))

/** Compares the sales with those of the earlier period. */
function salesChange({ totals, previous, compare }: Insights) {
  const [now, before] = [totals.purchaseValue, previous.purchaseValue]
  const then = compare === 'week' ? 'a week before' : 'in the period before'
  if (before === 0) return `Nothing was sold ${then}.`
  const percent = Math.round((100 * (now - before)) / before)
  if (percent === 0) return `Sales are the same as ${then}.`
  return `Sales are ${Math.abs(percent)}% ${percent > 0 ? 'higher' : 'lower'} than ${then}.`
}
