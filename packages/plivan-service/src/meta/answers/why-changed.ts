import { moneyIn } from './figures-in-words.ts'
import type { Metrics } from './figures.ts'
import type { Insights } from './insights-answer.ts'

/**
 * Sales are the product of three factors: the spend, the purchases per unit spent, and the value
 * per purchase. The factor that changed most is named as the reason.
 */
const PARTS: {
  of: (metrics: Metrics) => number
  less: string
  more: string
}[] = [
  {
    of: ({ spend }) => spend,
    less: 'you spent less',
    more: 'you spent more',
  },
  {
    of: ({ spend, purchases }) => purchases / spend,
    less: 'each purchase cost you more',
    more: 'each purchase cost you less',
  },
  {
    of: ({ purchases, purchaseValue }) => purchaseValue / purchases,
    less: 'people bought for less each time',
    more: 'people bought for more each time',
  },
]

/** Returns the main reason why ads sold more or less than before, as far as the figures show it. */
export function reasonOf(now: Metrics, before: Metrics) {
  if (now.spend === 0) return 'No ads ran.'
  if (before.purchaseValue === 0) return ''
  if (now.purchases === 0) return 'The ads ran, but nobody bought.'
  const isLess = now.purchaseValue < before.purchaseValue
  const [main] = PARTS.map((part) => ({ part, change: Math.log(part.of(now) / part.of(before)) }))
    .toSorted((a, b) => (isLess ? a.change - b.change : b.change - a.change))
    .map(({ part }) => part)
  return main ? `The main reason: ${isLess ? main.less : main.more}.` : ''
}

/** Returns the campaign that contributed most to the change. */
export function mostChanged(now: Insights, before: Insights) {
  const sold = ({ campaigns }: Insights, id: string) =>
    campaigns.find((campaign) => campaign.id === id)?.metrics.purchaseValue ?? 0
  const direction = Math.sign(now.totals.purchaseValue - before.totals.purchaseValue)
  const [most] = now.campaigns
    .map(({ id, name }) => ({ name, after: sold(now, id), former: sold(before, id) }))
    .toSorted((a, b) => direction * (b.after - b.former - (a.after - a.former)))
  const money = moneyIn(now.currency)
  const word = direction < 0 ? 'less' : 'more'
  return most && direction !== 0 && now.campaigns.length > 1
    ? [`**${most.name}** sold ${word}: ${money(most.former)} → ${money(most.after)}`]
    : []
}
