import type { FilmWords } from '../../src/films/film-job.ts'

/**
 * What a shot shows: the whole photo, a detail that moves past, the photo as a card on the wall, two
 * crops beside each other, only words, or at last the product with its name and price.
 */
export type ShotKind = 'whole' | 'close' | 'card' | 'pair' | 'words' | 'end'

export interface Shot {
  kind: ShotKind
  start: number
  end: number
  /** A sentence of the script, or empty. */
  text: string
  /** Its place in the film. Shots of one kind differ by it. */
  place: number
}

const SHOT_SECONDS = 3.6
const END_SECONDS = 4.4
/** Even a short film has time for an end. */
const END_SHARE_MAX = 0.4

/** Films of one photo begin with different shots, and go on in another order. */
const ORDERS: readonly (readonly ShotKind[])[] = [
  ['whole', 'close', 'card', 'close'],
  ['card', 'close', 'whole', 'pair'],
  ['close', 'whole', 'pair', 'card'],
  ['pair', 'close', 'card', 'whole'],
]

interface Asked {
  seconds: number
  look: number
  words: FilmWords
  hasPhoto: boolean
}

/** Divides a film into its shots. */
export function shotsOf({ seconds, look, words: { lines }, hasPhoto }: Asked): Shot[] {
  const order = ORDERS[look % ORDERS.length] ?? []
  const last = Math.min(END_SECONDS, seconds * END_SHARE_MAX)
  const count = Math.max(1, Math.round((seconds - last) / SHOT_SECONDS))
  const length = (seconds - last) / count
  const shots = Array.from({ length: count }, (_, place): Shot => ({
    kind: hasPhoto ? (order[place % order.length] ?? 'whole') : 'words',
    start: place * length,
    end: (place + 1) * length,
    text: lines[place] ?? '',
    place,
  }))
  return [...shots, { kind: 'end', start: seconds - last, end: seconds, text: '', place: count }]
}
