import type { MetaTargeting } from '@plivan/contract/records/meta-tree.ts'
import type { Appeal } from './appeal.ts'

export interface Campaign {
  id: string
  name: string
  objective: string
  /** Cents a day, or null when the ad sets hold the budget. */
  dailyBudget: number | null
  /** When it begins, if not at once, and when it ends, if ever. */
  startTime?: string
  stopTime?: string
}

export interface AdSet {
  id: string
  campaignId: string
  name: string
  /** Cents a day, or null when the campaign holds the budget. */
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

/** What an ad shows. Copies of an ad share it. */
export interface Creative {
  id: string
  media: 'video' | 'image'
  /** The picture or film. */
  url: string
  /** The picture that stands for it. */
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
 * One change of an ad account. The account is nothing but its changes: its tree and its figures at
 * any time follow from playing them in order. A change happened at its record's `createdAt`.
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
  /** All ads stop once the account has spent so many cents. */
  | { kind: 'spend-cap'; cents: number | null }

export type PastChange = Pick<AccountChange, 'event'> & { createdAt: string }
