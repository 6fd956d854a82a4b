import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { isoDate } from '../../lib/dates.ts'
import type { CampaignSpan } from './calendar-item.ts'

type MetaCampaign = MetaTree['campaigns'][number]

/** The statuses of campaigns that Meta still lists but can no longer open. */
const GONE = new Set(['deleted', 'archived'])

export const campaignSpans = (
  { campaigns }: Pick<MetaTree, 'campaigns'>,
  now: Date,
  routeOf: (campaignId: string) => string | undefined,
) =>
  campaigns
    .filter(({ status }) => !GONE.has(status.toLowerCase()))
    .map((campaign): CampaignSpan => {
      const { id, name, startTime, createdTime } = campaign
      const from = dayOf(startTime || createdTime, now)
      const to = lastDayOf(campaign, now)
      const route = routeOf(id)
      return { id, name, from, to: to !== null && to < from ? from : to, ...(route && { route }) }
    })

/** Null while the campaign is active and has no end date. */
function lastDayOf({ stopTime, status, updatedTime }: MetaCampaign, now: Date) {
  if (stopTime) return dayOf(stopTime, now)
  return status.toLowerCase() === 'active' ? null : dayOf(updatedTime, now)
}

/** Returns the date in the operator's time zone, or today if the time is unknown. */
function dayOf(time: string | null | undefined, now: Date) {
  const date = new Date(time ?? '')
  return isoDate(Number.isNaN(date.getTime()) ? now : date)
}
