import type { DrawnShape } from '../src/films/film-job.ts'

/** The files that a page has drawn and will send to the service. */
export interface Drawn extends DrawnShape {
  file: Blob
  /** Null for a picture, and for a film whose poster exists already. */
  poster: Blob | null
}
