import {
  type Advertising,
  advertisedProducts,
  type ProductCampaigns,
  type SoldProduct,
} from './advertised-products.ts'
import { currencyExponent } from './currencies.ts'
import { unitsForADollar } from './dollar-worth.ts'

interface AdAccount {
  currency: string
  ads: readonly { metrics: { purchases: number; purchaseValue: number } }[]
}

interface JudgedAd extends Advertising {
  id: string
  createdTime?: string | null | undefined
  metrics: { spend: number; purchases: number; purchaseValue: number }
}

interface Priced {
  /** In minor units of the currency. */
  price?: number | null | undefined
  currency?: string | null | undefined
}

/** The value of a typical order in dollars. */
export const USUAL_ORDER = 56

/** An ad that brings in this many times its cost is good, whatever a single purchase costs. */
export const GOOD_RETURN = 2

/** With at least this many orders, only the shop's own average counts. */
export const ENOUGH_ORDERS = 10

/** Returns the number of orders from an account's ads, and their average value. */
export function ordersOf({ ads }: Pick<AdAccount, 'ads'>) {
  const sumOf = (field: 'purchases' | 'purchaseValue') =>
    ads.reduce((sum, { metrics }) => sum + metrics[field], 0)
  const orders = sumOf('purchases')
  return { orders, average: orders > 0 ? sumOf('purchaseValue') / orders : 0 }
}

/**
 * Estimates the value of an order in the account's currency. With few orders, the estimate leans
 * towards a typical order, or towards `price` if that is higher. `price` is what the shop's
 * products cost, in dollars.
 */
export function orderWorth(account: AdAccount, price = 0) {
  const dollar = unitsForADollar(account.currency)
  if (dollar === undefined) return undefined
  const { orders, average } = ordersOf(account)
  const share = average > 0 ? Math.min(1, orders / ENOUGH_ORDERS) : 0
  return Math.max(USUAL_ORDER, price) * dollar * (1 - share) + average * share
}

/**
 * The median price of a shop's products, in dollars because the ad account may use another currency
 * than the shop.
 */
export function medianPrice(products: readonly Priced[]) {
  const prices = products
    .flatMap(({ price, currency }) => {
      const dollar = unitsForADollar(currency ?? '')
      return price && dollar ? price / 10 ** currencyExponent(currency) / dollar : []
    })
    .toSorted((a, b) => a - b)
  return prices[Math.floor((prices.length - 1) / 2)]
}

/**
 * What an ad may spend before it is judged, in a shop whose orders are worth `order`. With less, the
 * ad may still find its buyers.
 */
export const minSpendToJudge = (order: number) =>
  Number(((50 * order) / USUAL_ORDER).toPrecision(2))

/** An ad of this age has had time to sell even an expensive product, however little it spends. */
const EARLY_DAYS = 90

/**
 * Returns the ids of the ads that cannot be judged yet, because their product costs more than a
 * usual order and so finds its buyers more slowly. `ads` covers the last 90 days and today, `month`
 * only the days that are judged, usually the last 30.
 */
export function earlyAds(
  account: {
    currency: string
    ads: readonly JudgedAd[]
    month: readonly Pick<JudgedAd, 'id' | 'metrics'>[]
  },
  products: readonly (Priced & SoldProduct)[],
  groups: readonly ProductCampaigns[],
  now: number,
): ReadonlySet<string> {
  const dollar = unitsForADollar(account.currency) ?? 0
  const usual = orderWorth(account, medianPrice(products)) ?? 0
  const since = now - EARLY_DAYS * 24 * 3_600_000
  const spentLately = new Map(account.month.map(({ id, metrics }) => [id, metrics.spend]))
  const early = account.ads.filter((ad) => {
    const { spend, purchaseValue } = ad.metrics
    const isGood = purchaseValue > 0 && purchaseValue >= spend * GOOD_RETURN
    if (!isGood && Date.parse(ad.createdTime ?? '') < since) return false
    const price = (medianPrice(advertisedProducts(ad, products, groups)) ?? 0) * dollar
    // A good ad may go a month without a sale if it spends no more than a new ad may.
    const tried = isGood ? (spentLately.get(ad.id) ?? 0) : spend
    return price > usual && tried < minSpendToJudge(price)
  })
  return new Set(early.map(({ id }) => id))
}
