import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import { type AdsFilters, ALL_CAMPAIGNS } from '../figures/filters.ts'
import type { HomeMetric } from '../home/home-measures.ts'
import type { HomeRange } from './home-ranges.ts'

interface AdsView extends AdsFilters {
  setRange: (range: AdsFilters['range']) => void
  setCampaign: (campaign: string) => void
  setCompare: (compare: AdsFilters['compare']) => void
  setAttribution: (attribution: AdsFilters['attribution']) => void
  setMetric: (metric: string) => void
  setBreakdown: (breakdown: AdsFilters['breakdown']) => void
  toggleCampaign: (id: string) => void
  togglePulse: () => void
}

/** The filters of the Data page. They are kept when the operator leaves the page and comes back. */
export const useAdsViewStore = create<AdsView>((set) => ({
  range: '30',
  campaign: ALL_CAMPAIGNS,
  compare: 'pop',
  attribution: '7d',
  metric: 'sales',
  breakdown: 'day',
  open: {},
  pulseAll: false,
  setRange: (range) => set({ range }),
  setCampaign: (campaign) => set({ campaign }),
  setCompare: (compare) => set({ compare }),
  setAttribution: (attribution) => set({ attribution }),
  setMetric: (metric) => set({ metric }),
  setBreakdown: (breakdown) => set({ breakdown }),
  toggleCampaign: (id) => set(({ open }) => ({ open: { ...open, [id]: !open[id] } })),
  togglePulse: () => set(({ pulseAll }) => ({ pulseAll: !pulseAll })),
}))

interface HomeView {
  range: HomeRange
  /** The figure that Home's chart draws. */
  metric: HomeMetric
  setRange: (range: HomeRange) => void
  setMetric: (metric: HomeMetric) => void
}

export const useHomeViewStore = create<HomeView>((set) => ({
  range: '7',
  metric: 'sales',
  setRange: (range) => set({ range }),
  setMetric: (metric) => set({ metric }),
}))

onSignOut(() => {
  useAdsViewStore.setState(useAdsViewStore.getInitialState())
  useHomeViewStore.setState(useHomeViewStore.getInitialState())
})
