import { campaigns } from './campaigns.ts'
import { whereOf } from './where.ts'

/** Returns the route of the account's first ad set, or null if there is none. */
export async function firstAdSetRoute() {
  const { data } = await campaigns().load()
  const adSet = data?.adSets[0]
  if (!data || !adSet) return null
  return whereOf(data, { campaignId: adSet.campaignId, adsetId: adSet.id }).route
}
