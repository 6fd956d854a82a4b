import { campaigns } from '../../campaigns/entry/campaigns.ts'
import { returnOf } from '../../campaigns/entry/totals.ts'
import { groupName, whereOf } from '../../campaigns/entry/where.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { retargetingTotals } from '../../flows/entry/flow-totals.ts'
import { homeFlowRows } from '../../flows/entry/home-flows.ts'
import { retargeting } from '../../flows/entry/retargeting.ts'
import {
  liveFlows,
  resultsCurrency,
  type RetargetingSnapshot,
  senderRecording,
} from '../../flows/entry/snapshot.ts'
import { moneyText, usdShort } from '../../lib/figures.ts'
import { clockWords } from '../../lib/format-time.ts'
import { COMPANY_COPY } from './company-copy.ts'

const COPY = COMPANY_COPY.running

type Snapshot = ReturnType<ReturnType<typeof campaigns>['getSnapshot']>
type Data = NonNullable<Snapshot['data']>

const TONES = { active: 'green', learning: 'blue', paused: 'neutral' } as const

export type RunningWork = ReturnType<typeof runningIn>

export const runningWork = () =>
  runningIn(
    campaigns().getSnapshot(),
    FEATURE_LATER.retargeting ? retargeting().getSnapshot() : null,
  )

/** The running campaigns and flows, for the figures on Home. */
export const runningIn = (
  account: Pick<Snapshot, 'data' | 'fetchedAt'>,
  flows: RetargetingSnapshot | null,
) => ({ ...homeRunning(account), flows: flows && runningFlows(flows) })

function homeRunning({ data, fetchedAt }: Pick<Snapshot, 'data' | 'fetchedAt'>) {
  const all = data?.campaigns ?? []
  const active = all.filter(({ status }) => status !== 'paused')
  const updated = fetchedAt !== null && COPY.updated(clockWords(fetchedAt))
  return {
    // The numbers are unknown until the campaigns are loaded.
    meta: data ? COPY.active(active.length, all.length) : '',
    campaigns: data ? homeCampaignRows(data) : [],
    campaignsMeta: [COPY.last30, updated].filter(Boolean).join(' · '),
  }
}

function runningFlows(data: RetargetingSnapshot) {
  const live = liveFlows(data).length
  const recovered = data.results?.known
    ? data.results.total.recovered
    : retargetingTotals(data).recovered
  return {
    meta: COPY.flowsLive(live, data.flows.length),
    line: senderRecording(data)
      ? COPY.flowsRecorded(live)
      : COPY.flowsRecovered(live, moneyText(Math.round(recovered), resultsCurrency(data))),
    rows: homeFlowRows(data),
    total: data.flows.length,
  }
}

/** Running campaigns come first, sorted by their spend. */
function homeCampaignRows(data: Data) {
  return data.campaigns
    .toSorted(
      (a, b) =>
        Number(a.status === 'paused') - Number(b.status === 'paused') ||
        b.totals.spend - a.totals.spend,
    )
    .map(({ id, name, status, groupId, budget, note, totals }) => {
      const group = data.groups.find((one) => one.id === groupId && !one.archived)
      const sub = [
        group?.name && groupName(group, data),
        budget > 0 && COPY.aDay(usdShort(budget, data.currency)),
        note,
      ]
      const { spend, sales, orders, metaOrders } = totals
      const back = Math.max(returnOf(totals) ?? 0, spend > 0 ? sales / spend : 0)
      return {
        id,
        name,
        badge: COPY.badges[status],
        tone: TONES[status],
        art: group?.art ?? '',
        image: data.ads.find((ad) => ad.campaignId === id && ad.picture)?.picture ?? null,
        sub: sub.filter(Boolean).join(' · '),
        value: usdShort(Math.round(spend), data.currency),
        note:
          spend > 0 ? COPY.returned(back.toFixed(1), Math.max(orders, metaOrders)) : COPY.noNumbers,
        route: whereOf(data, { campaignId: id }).route,
      }
    })
}
