import type { Media } from '../tickets/shop.ts'
import type { Group } from './job-groups.ts'
import type { Wishes } from './order.ts'
import type { Part } from './read-parts.ts'

/** A number of videos or pictures of one product, or of one that is not known yet. */
export interface Job {
  media: Media
  count: number
  product: string | null
  /** What is said of each of them and not of all, such as its words. */
  each?: Wishes[]
}

/** As many are made at once. */
export const COUNT_MAX = 8

/** What was asked for before these words. It is open until it is made. */
export interface Earlier {
  jobs: Job[]
  isOpen: boolean
  /** Their price is one that only the chat has told, so that some can be without it. */
  isPriceTold?: boolean
}

/** After any round, whatever it made. */
export const AFTER_ANY_ROUND: Earlier = {
  jobs: [{ media: 'video', count: 1, product: null }],
  isOpen: false,
}

/** What a request says of how many videos and pictures there shall be, and of what. */
export interface Asked {
  groups: Group[]
  parts: readonly Part[]
  products: string[]
  /** What was there before, and shall not be. */
  refused: readonly Job[]
  count: number | undefined
  isEach: boolean
  /** "A picture of both" */
  isOfAll: boolean
  /** "The same for the mug" */
  isAlike: boolean
  isOpen: boolean
  /** What is there already stays beside it. */
  isAdded: boolean
  /** The place of one that is dropped. The first is 0, and the last -1. */
  dropped: number | undefined
  /** "Only the picture" */
  isOnly: boolean
  isOneOf: boolean
  /** "Pictures of the vase instead" */
  isInstead: boolean
}
