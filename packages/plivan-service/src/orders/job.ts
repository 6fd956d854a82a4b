import type { Media } from '@plivan/contract/records/variant.ts'
import type { Wishes } from './order.ts'

/** A number of videos or pictures of one product, or of one that is not known yet. */
export interface Job {
  media: Media
  count: number
  product: string | null
  /** What is said of each of them and not of all, such as its words. */
  each?: Wishes[]
  /** What each of them told in the plan that waits. Null for something that was not in it. */
  ideas?: readonly (string | null)[]
}

/** What is meant where nothing is named. */
export const USUAL_JOB: Job = { media: 'video', count: 1, product: null }

/** As many are made at once. */
export const COUNT_MAX = 8

/** What was asked for before these words. It is open until it is made. */
export interface Earlier {
  jobs: Job[]
  isOpen: boolean
  /** Their price is one that only the chat has told, so that some can be without it. */
  isPriceTold?: boolean
  /** Their pictures show a price. */
  isPriceShown?: boolean
}

/** After any round, whatever it made. */
export const AFTER_ANY_ROUND: Earlier = { jobs: [USUAL_JOB], isOpen: false }

/** Which and how many videos and pictures some words ask for. */
export interface SaidJobs {
  jobs: Job[]
  /** The words name videos, pictures, products or how many of them. */
  isSaid: boolean
  /** They ask for another one beside what is there. */
  isMore?: boolean
  namesMedia: boolean
  /** The wishes that each of the jobs has for itself. */
  own: readonly (keyof Wishes)[]
}
