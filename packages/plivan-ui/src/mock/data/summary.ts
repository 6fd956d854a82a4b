import { totalsOfMetrics } from '../../campaigns/entry/totals.ts'
import { specRoute } from '../../core/legacy-address.ts'
import type { AdsSummary } from '../../data/ask/summary.ts'
import { rangeLabel } from '../../data/entry/range-words.ts'
import type { AdsFilters } from '../../data/figures/filters.ts'
import { fx, money2, moneyText, usd } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import { leakersOf, shortName, winnersOf } from '../campaigns/about-ads.ts'
import type { MockAccount } from '../campaigns/campaigns-store.ts'
import { shownAccount } from '../campaigns/shown-account.ts'
import { CHANGES } from './changes.ts'
import { filteredTotals } from './totals.ts'

/**
 * Summarises the range in a few sentences: the results of the ads, what stands out, and what to do.
 */
export function adsSummary(account: MockAccount, filters: AdsFilters, now: Date): AdsSummary {
  const totals = totalsOfMetrics(filteredTotals(account, filters, now), 0)
  const { spend, orders, metaOrders, sales, metaSales } = totals
  const bought = Math.max(orders, metaOrders)
  const cost = bought > 0 ? ` at ${money2(spend / bought)} each` : ''
  const back = spend > 0 ? Math.max(sales, metaSales) / spend : 0
  const best = bestCampaign(account)
  const leakers = leakersOf(account).map(({ ad }) => shortName(ad))
  const winners = winnersOf(account).length
  const sentences = [
    `${usd(spend)} spent brought ${plural(bought, 'purchase')}${cost}, a ${fx(back)} return.`,
    best && `**${best.name}** carries the account (${fx(best.back)}).`,
    leakers.length > 0 &&
      `${plural(leakers.length, 'ad')} ${leakers.length === 1 ? 'is' : 'are'} over the ${moneyText(account.thresholds.leaker)} line (${leakers.join(', ')}).`,
    winners > 0 && `${plural(winners, 'paused ad')} made money and can go back on.`,
    `Click rate is down ${Math.abs(Math.round(CHANGES.ctr * 100))}%: the unboxing reel is wearing out.`,
  ]
  return {
    title: `AI summary · ${rangeLabel(filters.range)}`,
    text: sentences.filter(Boolean).join(' '),
    action: {
      label: 'See creative suggestions',
      route: specRoute('#marketing/campaigns/review'),
    },
  }
}

/** The campaign with the best return over 30 days. */
const bestCampaign = (account: MockAccount) =>
  shownAccount(account)
    .campaigns.map(({ name, totals: { spend, sales } }) => ({
      name,
      back: spend > 0 ? sales / spend : 0,
    }))
    .toSorted((a, b) => b.back - a.back)[0]
