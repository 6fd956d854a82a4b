import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'

/** The audiences that the shop has saved at Meta. Ad sets name them by their names. */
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
    id: '238550103',
    name: 'Asked about wholesale',
    kind: 'customer_list',
    sizeLower: 0,
    sizeUpper: 100,
    usable: false,
  },
]

/** People on Facebook and Instagram, in millions, where the shop advertises most. */
const MILLIONS: Record<string, number> = { US: 214, GB: 46, DE: 41, CA: 28, NL: 12, SE: 8 }
const OTHER_MILLIONS = 5

/** How many people an ad could reach, roughly. */
export function reachOf(countries: string[], audienceId: string | undefined) {
  const audience = AUDIENCES.find(({ id }) => id === audienceId)
  if (audience) return { lower: audience.sizeLower ?? 0, upper: audience.sizeUpper ?? 0 }
  const millions = countries.reduce((sum, code) => sum + (MILLIONS[code] ?? OTHER_MILLIONS), 0)
  return { lower: millions * 850_000, upper: millions * 1_000_000 }
}
