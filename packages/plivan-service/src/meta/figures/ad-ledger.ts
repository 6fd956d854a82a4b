import type { Appeal } from '../account/appeal.ts'
import { emptyTally, type Figure, FIGURES, type Tally } from './tally.ts'

/** The running totals of an ad's figures, with a row for the start of each hour of the account. */
type AdLedger = Float64Array

const WIDTH = FIGURES.length
/** The column of each figure in a row. */
const COLUMN = emptyTally()
for (const [column, figure] of FIGURES.entries()) COLUMN[figure] = column

/**
 * The share of clicks that lead to the shop, and the share of those after which something is put
 * into the cart.
 */
const LINK_SHARE = 0.82
const CART_SHARE = 0.12
/** The share of purchases that can be matched with the shop's own orders. */
const MATCHED_SHARE = 0.91

interface LedgerInput {
  appeal: Appeal
  /** The cents that the ad spent in each hour of the account. */
  spend: Float64Array
  /** The share of purchases that count with the requested attribution. */
  attributed: number
}

/**
 * Computes all figures of an ad. They depend only on the ad, its age and its spend, so that all
 * answers are consistent.
 *
 * Each figure is a share of an earlier one. Fractions are carried over to the next hour, so that
 * the totals do not drift away from their shares.
 */
export function ledgerOf({ appeal, spend, attributed }: LedgerInput): AdLedger {
  const ledger = new Float64Array((spend.length + 1) * WIDTH)
  const total = new Float64Array(WIDTH)
  const fraction = new Float64Array(WIDTH)

  function add(column: number, amount: number) {
    const exact = (fraction[column] ?? 0) + amount
    const whole = Math.floor(exact)
    fraction[column] = exact - whole
    total[column] = (total[column] ?? 0) + whole
    return whole
  }

  const firstHour = spend.findIndex((cents) => cents > 0)
  let dayNumber = 0
  let day = dayOfLife(appeal, dayNumber)
  let sold = 0
  let buying = 0
  for (const [hour, cents] of spend.entries()) {
    if (cents > 0) {
      const newNumber = Math.floor((hour - firstHour) / 24)
      if (newNumber !== dayNumber) day = dayOfLife(appeal, newNumber)
      dayNumber = newNumber

      add(COLUMN.spend, cents)
      const impressions = add(COLUMN.impressions, (cents * 1000) / appeal.cpm)
      add(COLUMN.reach, impressions * day.newcomerShare)
      const clicks = add(COLUMN.clicks, impressions * day.clickShare)
      const linkClicks = add(COLUMN.linkClicks, clicks * LINK_SHARE)
      buying += add(COLUMN.addToCarts, linkClicks * CART_SHARE) * day.buyerShare
      for (; buying >= 1; buying -= 1) {
        sold += 1
        const paid = basketOf(appeal.price, sold)
        add(COLUMN.purchaseValue, add(COLUMN.purchases, attributed) * paid)
        add(COLUMN.shopSales, add(COLUMN.shopOrders, MATCHED_SHARE) * paid)
      }
    }
    ledger.set(total, (hour + 1) * WIDTH)
  }
  return ledger
}

const MONEY: readonly Figure[] = ['spend', 'purchaseValue', 'shopSales']

/**
 * Converts the running totals instead of the hours, so that the converted hours still add up to the
 * totals.
 */
export function inCurrency(ledger: AdLedger, rate: number) {
  if (rate === 1) return ledger
  return ledger.map((total, cell) => {
    const figure = FIGURES[cell % WIDTH]
    return figure && MONEY.includes(figure) ? Math.round(total * rate) : total
  })
}

/** Adds up the ledgers of several ads, all of which have the same hours. */
export function addLedgers(ledgers: AdLedger[], hours: number) {
  const sum = new Float64Array((hours + 1) * WIDTH)
  for (const ledger of ledgers) {
    // A plain loop, because an iterator takes several times as long for half a million cells.
    for (let cell = 0; cell < sum.length; cell += 1) {
      sum[cell] = (sum[cell] ?? 0) + (ledger[cell] ?? 0)
    }
  }
  return sum
}

/** Returns the figures of an ad between the starts of two hours. */
export function tallyBetween(ledger: AdLedger, from: number, to: number): Tally {
  const tally = emptyTally()
  for (const figure of FIGURES) {
    const column = COLUMN[figure]
    tally[figure] = cellOf(ledger, to, column) - cellOf(ledger, from, column)
  }
  return tally
}

const cellOf = (ledger: AdLedger, row: number, column: number) => ledger[row * WIDTH + column] ?? 0

/** Once people tire of an ad, its clicks halve every few days, down to a minimum. */
const TIRED_HALF_DAYS = 5
const TIRED_LEAST = 0.15

/** Returns how people respond to the ad on a given day after its start. */
function dayOfLife({ cpm, clickRate, costPerPurchase, freshDays }: Appeal, day: number) {
  const tiredDays = Math.max(day - freshDays, 0)
  const interest = Math.max(2 ** (-tiredDays / TIRED_HALF_DAYS), TIRED_LEAST)
  // Good and bad days alternate, at different times for different ads.
  const luck = 1 + 0.3 * Math.sin(2.4 * day + costPerPurchase)
  const cartsPerPurchase = (costPerPurchase * clickRate * 1000 * LINK_SHARE * CART_SHARE) / cpm
  return {
    clickShare: clickRate * interest,
    newcomerShare: (0.85 * Math.sqrt(interest)) / (1 + day / 150),
    buyerShare: Math.min(luck / cartsPerPurchase, 1),
  }
}

/**
 * Returns what the nth buyer pays: every third buyer adds another product, and every fifth takes
 * two.
 */
const basketOf = (price: number, nth: number) =>
  price * (nth % 5 === 0 ? 2 : 1) + (nth % 3 === 0 ? 1900 : 0)
