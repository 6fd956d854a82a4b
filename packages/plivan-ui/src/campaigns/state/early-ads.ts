import type { ProductCampaigns } from '@plivan/contract/advertised-products.ts'
import { earlyAds } from '@plivan/contract/order-worth.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { serverTime } from '../../core/transport/server-clock.ts'
import { heldTree, LONG_RANGE } from '../entry/meta-tree.ts'
import { uniqueBy } from './stored-values.ts'
import { withToday } from './with-today.ts'

/**
 * Returns the ids of the ads that cannot be judged yet, because their product is expensive. Until
 * the longer range has been read, old ads that spend little are among them.
 */
export function earlyAdsNow(groups: readonly ProductCampaigns[]): ReadonlySet<string> {
  const [month, past, today] = [heldTree(), heldTree(LONG_RANGE), heldTree('today')]
  if (!month) return new Set()
  const longer = past && today && withToday(past, today).ads
  // The longer range may have been read before the newest ads were created.
  const ads = uniqueBy([...(longer ?? []), ...month.ads], ({ id }) => id)
  const products = useProductsStore.getState().real
  // Without the longer range, an ad of any age may have sold well before this month.
  const now = longer ? serverTime() : 0
  return earlyAds({ currency: month.currency, ads, month: month.ads }, products, groups, now)
}
