/** How people respond to an ad. All figures of the ad are derived from this. */
export interface Appeal {
  /** Cents per thousand impressions. */
  cpm: number
  /** The share of impressions that lead to a click. */
  clickRate: number
  /** Cents spent per purchase, while the ad is fresh. */
  costPerPurchase: number
  /** The price of the advertised product when the ad was made, in cents. */
  price: number
  /** How many days the ad runs before people tire of it. */
  freshDays: number
}

/** An ad's performance in the units that shop owners use. */
export interface AdOutcome {
  /** The ad spend per purchase. */
  cost: number
  /** Clicks per hundred viewers. */
  clicks: number
  freshDays?: number
}

/** `units` is the value of one dollar in the account's currency. */
export const appealOf = (
  { cost, clicks, freshDays = 365 }: AdOutcome,
  price: number,
  units = 1,
): Appeal => ({
  cpm: 920 * units,
  clickRate: clicks / 100,
  costPerPurchase: cost * 100 * units,
  price,
  freshDays,
})
