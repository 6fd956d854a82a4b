/** How people take to an ad. All figures of the ad follow from this. */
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

/** An ad's luck in the words of a seller. */
export interface Luck {
  /** Money spent for each purchase. */
  cost: number
  /** Clicks of a hundred viewers. */
  clicks: number
  freshDays?: number
}

/** `units` of the account's money are worth a dollar. */
export const appealOf = (
  { cost, clicks, freshDays = 365 }: Luck,
  price: number,
  units = 1,
): Appeal => ({
  cpm: 920 * units,
  clickRate: clicks / 100,
  costPerPurchase: cost * 100 * units,
  price,
  freshDays,
})
