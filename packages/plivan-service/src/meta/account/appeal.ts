/** How people respond to an ad. All figures of the ad are derived from this. */
export interface Appeal {
  /** Cents for a thousand impressions. */
  cpm: number
  /** The share of impressions that are clicked. */
  clickRate: number
  /** Cents of spend for each purchase, while the ad is fresh. */
  costPerPurchase: number
  /** What the advertised product cost when the ad was made, in cents. */
  price: number
  /** The days that the ad runs before people tire of it. */
  freshDays: number
}

/** An ad's success in the units that a seller uses. */
export interface AdOutcome {
  /** Money spent for each purchase. */
  cost: number
  /** Clicks per hundred viewers. */
  clicks: number
  freshDays?: number
}

/** `units` is how much of the account's currency a dollar is worth. */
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
