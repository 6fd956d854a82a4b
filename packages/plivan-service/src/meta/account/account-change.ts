import type { MetaTargeting } from '@plivan/contract/records/meta-tree.ts'
import type { Appeal } from './appeal.ts'

export interface Campaign {
  id: string
  name: string
  objective: string
  /** Cents per day, or null if the ad sets have their own budgets. */
  dailyBudget: number | null
  /** When the campaign begins and ends. By default, it begins immediately and has no end. */
  startTime?: string
  stopTime?: string
}

export interface AdSet {
  id: string
  campaignId: string
  name: string
  /** Cents per day, or null if the campaign has the budget. */
  dailyBudget: number | null
  targeting: MetaTargeting
}

export interface Ad {
  id: string
  adsetId: string
  name: string
  creative: Creative
  appeal: Appeal
}

/** The content of an ad. Copies of an ad share it. */
export interface Creative {
  id: string
  media: 'video' | 'image'
  /** The address of the picture or film. */
  url: string
  /** The address of the film's still. */
  posterUrl: string | null
  width: number | null
  height: number | null
  headline: string
  text: string
  description: string
  link: string
  pageId: string
}

/**
 * One change of an ad account. Only changes are stored: the state and the figures of the account at
 * any time are computed by replaying them in order. A change happened at its record's `createdAt`.
 */
export interface AccountChange {
  id: string
  accountId: string
  event: AccountEvent
}

export type AccountEvent =
  | { kind: 'campaign'; campaign: Campaign }
  | { kind: 'ad-set'; adSet: AdSet }
  /** New ads are paused. New campaigns and ad sets are on. */
  | { kind: 'ad'; ad: Ad }
  | { kind: 'switch'; ids: string[]; on: boolean }
  | { kind: 'budget'; holderId: string; dailyBudget: number }
  | { kind: 'rename'; ids: string[]; name: string }
  | { kind: 'delete'; ids: string[] }
  /** All ads stop once the account has spent this many cents. */
  | { kind: 'spend-cap'; cents: number | null }

export type PastChange = Pick<AccountChange, 'event'> & { createdAt: string }
