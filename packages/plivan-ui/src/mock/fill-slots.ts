import { type Adapters, setAdapters } from '../core/adapters/registry.ts'
import { isolateSample } from '../core/api/request.ts'
import { onSignOut } from '../core/sign-out.ts'
import { mockNow } from '../data/entry/page-clock.ts'
import { createMockApprovalsAdapter, useApprovalsStore } from './autonomy/approvals.ts'
import { useAutonomyStore, useDoneLogStore } from './autonomy/done-log-store.ts'
import { createMockAutonomyAdapter } from './autonomy/mock-autonomy.ts'
import { createMockCalendarAdapter, useCalendarStore } from './calendar/mock-calendar.ts'
import { useCampaignsStore } from './campaigns/campaigns-store.ts'
import { createMockCampaignsAdapter } from './campaigns/mock-campaigns.ts'
import { createMockCreditsAdapter } from './credits/mock-credits.ts'
import { accountAnswers } from './data/account-answers.ts'
import { useDataBoardStore } from './data/data-board.ts'
import { createMockAdsDataAdapter } from './data/mock-ads-data.ts'
import { createMockHomeMetricsAdapter } from './home/mock-home-metrics.ts'
import { createMockRetargetingAdapter } from './retargeting/mock-retargeting.ts'
import { useRetargetingStore } from './retargeting/retargeting-store.ts'
import { createMockSettingsAdapter, useSettingsStore } from './settings/mock-settings.ts'
import { createMockSaleAdapter, useSaleStore } from './settings/sale.ts'
import { createLocalSeenAdapter } from './settings/seen.ts'
import { createMockSuggestionsAdapter } from './suggestions/mock-suggestions.ts'
import { useSuggestionsStore } from './suggestions/suggestions-store.ts'

/** The sample shop's adapter for each feature. */
const defaults = (): Partial<Adapters> => ({
  campaigns: createMockCampaignsAdapter(),
  adsData: createMockAdsDataAdapter(),
  homeMetrics: createMockHomeMetricsAdapter(),
  retargeting: createMockRetargetingAdapter(),
  calendar: createMockCalendarAdapter(),
  suggestions: createMockSuggestionsAdapter(),
  autonomy: createMockAutonomyAdapter(),
  approvals: createMockApprovalsAdapter(),
  credits: createMockCreditsAdapter(),
  settings: createMockSettingsAdapter(),
  sale: createMockSaleAdapter(),
  seen: createLocalSeenAdapter(),
})

/** Resets the sample shop to its initial state. */
function resetMockStores() {
  const now = mockNow()
  useCampaignsStore.reset(now)
  useRetargetingStore.reset()
  useCalendarStore.reset(now)
  useAutonomyStore.reset()
  useDoneLogStore.reset()
  useSuggestionsStore.reset()
  useDataBoardStore.reset()
  useApprovalsStore.reset()
  useSettingsStore.reset()
  useSaleStore.reset()
}

/**
 * The features that show or change the ad account. They are only replaced together: otherwise some
 * would show one shop while others change another.
 */
const AD_ACCOUNT = [
  'campaigns',
  'suggestions',
  'autonomy',
  'approvals',
  'homeMetrics',
  'adsData',
  'calendar',
  'retargeting',
]

/** The prefixes of the routes that would change a feature's data outside the sample shop. */
const AREAS: Readonly<Record<string, readonly string[]>> = {
  campaigns: ['/api/meta'],
  retargeting: ['/api/storefront', '/api/flows', '/api/subscribers'],
}

/**
 * Replaces the named features, or all of them, with those of the sample shop. Returns the function
 * that restores them.
 */
export function fillSlots(features: readonly string[]) {
  const isInAccount = features.some((feature) => AD_ACCOUNT.includes(feature))
  const named = isInAccount ? [...features, ...AD_ACCOUNT] : features
  const wanted = Object.entries(defaults()).filter(
    ([slot]) => named.includes('all') || named.includes(slot),
  )
  isolateSample(
    wanted.flatMap(([slot]) => AREAS[slot] ?? []),
    wanted.some(([slot]) => slot === 'adsData') ? accountAnswers : {},
  )
  const stopResets = onSignOut(resetMockStores)
  const putBack = setAdapters(Object.fromEntries(wanted))
  return () => {
    putBack()
    stopResets()
    isolateSample([], {})
  }
}
