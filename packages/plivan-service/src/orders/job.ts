import type { Media } from '@plivan/contract/records/variant.ts'
import type { Wishes } from './order.ts'

/** A number of videos or pictures of one product, or of one that is not known yet. */
export interface Job {
  media: Media
  count: number
  product: string | null
  /** Wishes for each video or picture alone, such as its words. */
  each?: Wishes[]
  /** The idea that each one keeps from the waiting plan. Null for one that gets a new idea. */
  ideas?: readonly (string | null)[]
}

/** The job of a request that does not say what to make. */
export const USUAL_JOB: Job = { media: 'video', count: 1, product: null }

/** The largest number of videos or pictures that are made at once. */
export const COUNT_MAX = 8

/** What the chat asked for before the request that is being read. It is open until it is made. */
export interface Earlier {
  jobs: Job[]
  isOpen: boolean
  /** Whether their price was only given in the chat, so that some of them can do without it. */
  isPriceTold?: boolean
  /** Whether their pictures show a price. */
  isPriceShown?: boolean
}

/** Stands for any finished round, whatever it made. */
export const AFTER_ANY_ROUND: Earlier = { jobs: [USUAL_JOB], isOpen: false }

/** The videos and pictures that a text asks for. */
export interface RequestedJobs {
  jobs: Job[]
  /** Whether the text names videos, pictures, products or a number of them. */
  isSaid: boolean
  /** Whether it asks for one more in addition to what exists. */
  isMore?: boolean
  namesMedia: boolean
  /** The wishes that are given for single jobs and not for all. */
  own: readonly (keyof Wishes)[]
}
