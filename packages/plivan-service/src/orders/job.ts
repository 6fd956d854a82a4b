import type { Media } from '@plivan/contract/records/variant.ts'
import type { Wishes } from './order.ts'

/** How many videos or pictures to make of a product, which may not be known yet. */
export interface Job {
  media: Media
  count: number
  product: string | null
  /** Wishes for each single video or picture, such as its words. */
  each?: Wishes[]
  /** The idea that each video or picture keeps from the waiting plan, or null for a new idea. */
  ideas?: readonly (string | null)[]
}

/** The default job, for a request that does not say what to make. */
export const USUAL_JOB: Job = { media: 'video', count: 1, product: null }

/** The largest number of videos or pictures that can be ordered together. */
export const COUNT_MAX = 8

/** What the chat asked for before the current request. `isOpen` is true until it has been made. */
export interface Earlier {
  jobs: Job[]
  isOpen: boolean
  /** Whether the price was given only in the chat, so that some of the ads can omit it. */
  isPriceTold?: boolean
  /** Whether the pictures show a price. */
  isPriceShown?: boolean
}

/** Represents any finished round, whatever it made. */
export const AFTER_ANY_ROUND: Earlier = { jobs: [USUAL_JOB], isOpen: false }

/** The videos and pictures that a text asks for. */
export interface RequestedJobs {
  jobs: Job[]
  /** Whether the text names videos, pictures, products or a number of them. */
  isSaid: boolean
  /** Whether the text asks for one more in addition to what exists. */
  isMore?: boolean
  namesMedia: boolean
  /** Wishes that apply to single jobs and not to all. */
  own: readonly (keyof Wishes)[]
}
