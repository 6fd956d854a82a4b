import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { dollarWorth } from '../campaigns/entry/dollar-worth.ts'
import type { SeededChoices } from './seeded-choices.ts'
import { installAds } from './stand-in-ads.ts'

export const some = (count: number) => Array.from({ length: count }, (_, at) => at)

const NONE = { spend: 0, impressions: 0, purchases: 0, purchaseValue: 0 }

/** A small shop. Each ad has a true cost per sale, which the figures do not show. */
export function openSimulatedShop({ isOften, oneOf }: SeededChoices) {
  const currency = oneOf('USD', 'USD', 'USD', 'DKK', 'JPY', 'XYZ')
  const dollar = dollarWorth({ currency }) ?? 1
  const truth = new Map<string, { cost: number; basket: number }>()
  // Whether one campaign holds the budget of all ad sets.
  const isShared = isOften(0.3)
  let together = 0
  const shop = installAds(
    some(oneOf(1, 2)).map((set) => {
      const [budget, running] = [oneOf(8, 60, 60, 1200), oneOf(2, 5, 10, 10, 12)]
      const [usual, age] = [oneOf(10, 20, 25), oneOf(0, 65, 150, 600)]
      const ads = some(running + oneOf(0, 2, 4)).map((at) => {
        const id = `s${set}a${at}`
        const on = at < running
        const cost = dollar * (isOften(0.7) ? usual : oneOf(6, 15, 60, Infinity))
        const basket = dollar * oneOf(60, 60, 60, 150)
        truth.set(id, { cost, basket })
        const spend = dollar * (on ? age : 600)
        return { id, on, spend, sales: Math.floor(spend / cost), basket }
      })
      together += budget * dollar
      // Without a shared budget, each ad set has a campaign of its own. The second campaign may be
      // paused below.
      return isShared
        ? { id: `s${set}`, budget: null, campaign: 'c0', ads }
        : { id: `s${set}`, budget: budget * dollar, campaign: `c${set}`, ads }
    }),
  )
  const { ads, adsets, campaigns } = shop.account
  Object.assign(shop.account, { currency, timeZone: oneOf('UTC', 'Asia/Tokyo', 'America/Denver') })
  const [first, second] = campaigns
  if (first && isShared) first.dailyBudget = together
  if (second && isOften(0.2)) second.status = 'paused'
  const isResting = (campaignId: string) =>
    campaigns.some(({ id, status }) => id === campaignId && status === 'paused')
  const today = new Map(ads.map(({ id }) => [id, NONE]))
  /** The daily budget of a campaign, of an ad set, or of the ad set that an ad belongs to. */
  const budgetOf = (id: string) => {
    const held = [...adsets, ...campaigns].find((one) => one.id === id.slice(0, 2))?.dailyBudget
    return held ?? (first?.dailyBudget ?? 0) / adsets.length
  }
  const runningIn = (set: string) =>
    ads.filter(({ adsetId, status }) => adsetId === set && status === 'active')

  return {
    shop,
    dollar,
    budgetOf,
    runningIn,
    /** Starts a new day: adds yesterday's figures to the totals, and simulates sales until `hour`. */
    live(hour: number) {
      const isQuiet = isOften(0.3)
      for (const { id, adsetId, campaignId, status, metrics } of ads) {
        const before = today.get(id) ?? NONE
        metrics.spend += before.spend
        metrics.purchases += before.purchases
        metrics.purchaseValue += before.purchaseValue
        const { cost, basket } = truth.get(id) ?? { cost: Infinity, basket: 0 }
        const spend = ((budgetOf(id) / runningIn(adsetId).length) * hour) / 24
        const purchases = isQuiet ? 0 : Math.round(spend / cost)
        const sold = { spend, impressions: 100, purchases, purchaseValue: purchases * basket }
        today.set(id, status === 'active' && !isResting(campaignId) ? sold : NONE)
      }
    },
    todaysTree: (): MetaTree => ({
      ...shop.account,
      ads: ads.map((ad) => ({ ...ad, metrics: { ...ad.metrics, ...today.get(ad.id) } })),
    }),
    /** The running ads that have earned at least twice what they cost. */
    earnersIn: (set: string) =>
      runningIn(set).filter(({ id, metrics }) => {
        const { spend, purchaseValue } = today.get(id) ?? NONE
        const back = metrics.purchaseValue + purchaseValue
        return back > 0 && back >= 2 * (metrics.spend + spend)
      }),
  }
}
