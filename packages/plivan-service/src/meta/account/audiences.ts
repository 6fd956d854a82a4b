import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'

/** The audiences that the shop has saved at Meta. Ad sets refer to them by name. */
export const AUDIENCES: MetaAudience[] = [
  {
    id: '238550071',
    name: 'Like our customers, 1%',
    kind: 'lookalike',
    sizeLower: 2_100_000,
    sizeUpper: 2_500_000,
    usable: true,
  },
  {
    id: '238550084',
    name: 'Looked at a product, 30 days',
    kind: 'website',
    sizeLower: 14_200,
    sizeUpper: 16_700,
    usable: true,
  },
  {
    id: '238550092',
    name: 'Bought in the last 180 days',
    kind: 'website',
    sizeLower: 1900,
    sizeUpper: 2300,
    usable: true,
  },
  {
    // Meta has not calculated the size of this audience yet.
    id: '238550118',
    name: 'Watched a video to the end',
    kind: 'engagement',
    usable: true,
  },
  {
    id: '238550103',
    name: 'Asked about wholesale',
    kind: 'customer_list',
    sizeLower: 0,
    sizeUpper: 100,
    usable: false,
  },
]

/**
 * The number of people on Facebook and Instagram, in millions, in the countries where the shop
 * advertises most.
 */
const MILLIONS: Record<string, number> = { US: 214, GB: 46, DE: 41, CA: 28, NL: 12, SE: 8 }
const OTHER_MILLIONS = 5

/** How many people one unit of the currency reaches per day. */
const REACHED = { lower: 55, upper: 160 }
/** The largest share of an audience that an ad reaches in a day. */
const DAILY_PART = 0.3
/**
 * The share of an audience that each placement reaches. If no placement is chosen, Meta uses all of
 * them.
 */
const PLACE_PARTS: Record<string, number> = {
  feed: 0.35,
  stream: 0.2,
  facebook_reels: 0.1,
  reels: 0.25,
  story: 0.15,
}
/** Meta gives no estimate for fewer people. */
const TOO_FEW = 1000

interface Asked {
  audience: Pick<MetaAudience, 'sizeLower' | 'sizeUpper'> | undefined
  countries: readonly string[]
  dailyBudget: number
  positions?: readonly string[] | undefined
}

/** Estimates how many people an ad reaches in a day. Undefined if Meta gives no estimate. */
export function dailyReach({ audience, countries, dailyBudget, positions = [] }: Asked) {
  const people = audience ? (audience.sizeUpper ?? 0) : peopleIn(countries)
  if (people < TOO_FEW) return undefined
  const part = positions.reduce((sum, position) => sum + (PLACE_PARTS[position] ?? 0.05), 0)
  const reached = (perUnit: number, most: number) =>
    inHundreds(Math.min(dailyBudget * perUnit, most * DAILY_PART) * (Math.min(part, 1) || 1))
  return {
    lower: reached(REACHED.lower, audience?.sizeLower ?? people),
    upper: reached(REACHED.upper, people),
  }
}

const peopleIn = (countries: readonly string[]) =>
  countries.reduce((sum, code) => sum + (MILLIONS[code] ?? OTHER_MILLIONS), 0) * 1_000_000

const inHundreds = (people: number) => Math.max(100, Math.round(people / 100) * 100)
