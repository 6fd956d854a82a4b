/** How many live ads an ad set with a certain daily budget should run, and how many winners. */
export interface SlotTier {
  name: 'low' | 'mid' | 'high'
  minCreatives: number
  /** Null means no limit. */
  maxCreatives: number | null
  requiredWinners: number
  /** The winners must have proven themselves at scale. */
  requiresAtScale: boolean
}

/** The daily budgets of the middle tier in dollars, both ends included. */
export const MID_TIER = { from: 1000, to: 5000 }

export const SLOT_TIERS = {
  low: {
    name: 'low',
    minCreatives: 5,
    maxCreatives: 10,
    requiredWinners: 1,
    requiresAtScale: false,
  },
  mid: {
    name: 'mid',
    minCreatives: 8,
    maxCreatives: 15,
    requiredWinners: 2,
    requiresAtScale: false,
  },
  high: {
    name: 'high',
    minCreatives: 11,
    maxCreatives: null,
    requiredWinners: 3,
    requiresAtScale: true,
  },
} as const satisfies Record<SlotTier['name'], SlotTier>

export function slotTierFor(dailyBudget: number): SlotTier {
  if (dailyBudget < MID_TIER.from) return SLOT_TIERS.low
  return dailyBudget <= MID_TIER.to ? SLOT_TIERS.mid : SLOT_TIERS.high
}

/** The highest daily budget that this number of winners justifies, or null for no limit. */
export function maxBudgetFor(winners: number) {
  if (winners >= SLOT_TIERS.high.requiredWinners) return null
  return winners >= SLOT_TIERS.mid.requiredWinners ? MID_TIER.to : MID_TIER.from - 1
}
