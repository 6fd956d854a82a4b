import type { IconName } from '../../kit/look/icon.tsx'

interface SalesSource {
  id: 'ads' | 'flows' | 'google' | 'tiktok'
  name: string
  ico: IconName
  /** An address such as "#data", which `specRoute` turns into a path. */
  route: string
}

/** The marketing channels, in the order in which Data and Home list them. */
export const mockSources: readonly SalesSource[] = [
  { id: 'ads', name: 'Meta ads', ico: 'meta', route: '#data' },
  { id: 'flows', name: 'Email and SMS flows', ico: 'mail', route: '#retargeting' },
  { id: 'google', name: 'Google ads', ico: 'search', route: '#settings/integrations' },
  { id: 'tiktok', name: 'TikTok ads', ico: 'video', route: '#settings/integrations' },
]

/** Sales that did not come from the shop's own marketing. */
export const mockOtherSources: readonly { name: string }[] = [
  { name: 'Zorvel marketplace' },
  { name: 'Direct visits' },
]

/** The sales of the follow-up flows in a range. */
export interface FlowsSales {
  recovered: number
  orders: number
  currency: string
}

export interface FlowsResults {
  /** Null until the flows' results are known. */
  flows: FlowsSales | null
  /** Messages are only recorded and not sent, so the flows sell nothing. */
  recording: boolean
}

export const NO_FLOWS: FlowsResults = { flows: null, recording: false }
