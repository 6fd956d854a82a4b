import { DAY } from '../../lib/times.ts'
import type { AdView, CampaignsData } from '../state/campaigns-data.ts'

export interface ActivityRow {
  id: string
  kind: 'on' | 'off' | 'published' | 'published-paused'
  ad: AdView
  /** Whether the ad was switched in this window. */
  you: boolean
  at: string
  note?: string | undefined
}

/** The maximum number of entries that the log shows. */
const ROWS_MAX = 200

/** Returns what happened to the ads, newest first. */
export function activityOf({ ads, events }: CampaignsData, now: number): ActivityRow[] {
  const adOf = new Map(ads.map((ad) => [ad.id, ad]))
  const switched = events.flatMap(({ adId, on, you, at, note }): ActivityRow[] => {
    const ad = adOf.get(adId)
    return ad ? [{ id: `${adId} ${at}`, kind: on ? 'on' : 'off', ad, you, at, note }] : []
  })
  const published = ads.map((ad): ActivityRow => {
    // The figures cover only 30 days, so an older ad may have run before.
    const hasRun = ad.isOn || ad.totals.spend > 0 || now - Date.parse(ad.createdAt) >= 30 * DAY
    const kind = hasRun ? 'published' : 'published-paused'
    return { id: ad.id, kind, ad, you: false, at: ad.createdAt }
  })
  return [...switched, ...published].toSorted((a, b) => timeOf(b) - timeOf(a)).slice(0, ROWS_MAX)
}

const timeOf = ({ at }: { at: string }) => Date.parse(at) || 0

/** Returns how many ads this window has switched in the last 30 days. */
export const ownSwitchCount = ({ events }: CampaignsData, now: number) =>
  events.filter((event) => event.you && now - timeOf(event) < 30 * DAY).length
