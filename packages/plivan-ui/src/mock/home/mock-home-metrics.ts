import { reviewOf } from '../../campaigns/rows/review.ts'
import { derive } from '../../core/adapters/derive.ts'
import type { Adapters } from '../../core/adapters/registry.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { mockNow, useMockClock } from '../../data/entry/page-clock.ts'
import { useHomeViewStore } from '../../data/entry/view-state.ts'
import { homeGreeting } from '../../data/home/greeting.ts'
import { runningIn } from '../../home/company/running-work.ts'
import { useApprovalsStore } from '../autonomy/approvals.ts'
import { useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { shownAccount } from '../campaigns/shown-account.ts'
import { useRetargetingStore } from '../retargeting/retargeting-store.ts'
import { homeAttention } from './attention.ts'
import { buildHomeAnalytics } from './home-analytics.ts'

/** Home's figures and alerts for the sample shop. */
export function createMockHomeMetricsAdapter(): Adapters['homeMetrics'] {
  const { getSnapshot, subscribe } = derive(
    [useHomeViewStore, useCampaignsStore, useRetargetingStore, useApprovalsStore, useMockClock],
    () => {
      const now = mockNow()
      const { range, metric } = useHomeViewStore.getState()
      const flows = FEATURE_LATER.retargeting ? useRetargetingStore.getState() : null
      const { list } = useApprovalsStore.getState()
      const data = shownAccount(useCampaignsStore.getState())
      const review = reviewOf(data)
      return {
        range,
        metric,
        greeting: homeGreeting(now),
        analytics: buildHomeAnalytics(range, metric, now),
        running: runningIn({ data, fetchedAt: now.getTime() }, flows),
        attention: homeAttention(flows, list, true, review),
        attentionWithoutMeta: homeAttention(flows, list, false, review),
        now,
        status: 'ready' as const,
        error: null,
        errorCode: undefined,
      }
    },
  )
  const load = async () => getSnapshot()
  const { setRange, setMetric } = useHomeViewStore.getState()
  return {
    getSnapshot,
    subscribe,
    load,
    reload: load,
    // Only the real shop has a row that can be postponed, the one about Meta.
    putOffAttention: async () => {},
    setRange,
    setMetric,
  }
}
