import type { FilmWords, Manner } from '../../src/films/film-job.ts'
import { ENDING_SECONDS } from './open-music.ts'

/** What a shot shows. `shot-painters.ts` draws them. */
export type ShotKind =
  | 'box'
  | 'stand'
  | 'close'
  | 'arch'
  | 'row'
  | 'colours'
  | 'whole'
  | 'detail'
  | 'words'

export interface Shot {
  kind: ShotKind | 'end'
  start: number
  end: number
  /** A sentence of the script, or a part of one. */
  text: string
  /** When the words appeared. They stay while the pictures behind them change. */
  since: number
  /**
   * When its picture appears and disappears. Shots share a picture if it stays while the words
   * change.
   */
  picture: { start: number; end: number }
  /** The index of the picture, which makes pictures of the same kind look different. */
  place: number
}

/** All music has this beat, so that cuts on it match the music. */
const BEAT_SECONDS = 0.5
/** The largest share of a short film that the last shot may take. */
const END_SHARE_MAX = 0.4
/**
 * Words that stay longer than this get several pictures. In a slow film, a picture also stays for
 * the next words if they end within this time.
 */
const PICTURE_SECONDS_MAX = { slow: 8, usual: 4, fast: 2 }
/** In characters. Longer texts cannot be read at a glance. */
const PHRASE_MAX = 62

/** Films of the same product begin with different shots, and continue in a different order. */
const ORDERS = {
  alone: [
    ['stand', 'close', 'arch', 'row', 'colours'],
    ['close', 'arch', 'stand', 'colours', 'row'],
    ['arch', 'row', 'close', 'stand', 'colours'],
    ['row', 'stand', 'colours', 'close', 'arch'],
  ],
  photo: [
    ['whole', 'stand', 'detail', 'row'],
    ['stand', 'detail', 'arch', 'whole'],
    ['detail', 'whole', 'row', 'stand'],
    ['arch', 'detail', 'whole', 'row'],
  ],
  words: [['words']],
} as const satisfies Record<string, readonly (readonly ShotKind[])[]>

/**
 * The close-ups. A film that has to stay close consists only of these, and a film that has to keep
 * its distance has none.
 */
const NEAR = { alone: 'close', photo: 'detail' } as const

interface Asked {
  seconds: number
  look: number
  words: Pick<FilmWords, 'lines'>
  shows: keyof typeof ORDERS
  manner: Pick<Manner, 'pace' | 'isNear' | 'isGift' | 'isElsewhere'>
}

/** Divides a film into its shots. Every sentence gets the time that it takes to read. */
export function shotsOf({ seconds, look, words: { lines }, shows, manner }: Asked): Shot[] {
  const orders: readonly (readonly ShotKind[])[] = ORDERS[shows]
  const usual = orders[look % orders.length] ?? []
  const near = shows === 'words' || manner.isNear === undefined ? undefined : NEAR[shows]
  // A close-up of a photo shows the same surroundings every time, but a print of it can stand
  // anywhere.
  const closest = shows === 'photo' && manner.isElsewhere ? (['stand', near] as const) : [near]
  const order = near ? (manner.isNear ? closest : usual.filter((kind) => kind !== near)) : usual
  const longest = PICTURE_SECONDS_MAX[manner.pace ?? 'usual']
  const last = Math.min(ENDING_SECONDS, seconds * END_SHARE_MAX)
  const room = seconds - last
  const phrases = lines.flatMap(phrasesOf)
  const texts = phrases.length > 0 ? phrases : ['']
  const times = texts.map(readingTime)
  const whole = times.reduce((sum, time) => sum + time, 0)
  const shots: Shot[] = []
  let read = 0
  for (const [at, text] of texts.entries()) {
    const start = shots.at(-1)?.end ?? 0
    read += times[at] ?? 0
    const end = at === texts.length - 1 ? room : onBeat((read / whole) * room)
    const before = shots.at(-1)
    // A gift box opens while its first words are read.
    const canStay = manner.pace === 'slow' && before && before.kind !== 'box'
    if (canStay && end - before.picture.start <= longest) {
      before.picture.end = end
      shots.push({ ...before, start, end, text, since: start })
      continue
    }
    const pictures = Math.max(1, Math.ceil((end - start) / longest))
    for (let nth = 1; nth <= pictures; nth += 1) {
      const place = (shots.at(-1)?.place ?? -1) + 1
      const isBox = manner.isGift && place === 0 && shows !== 'words'
      const picture = {
        start: shots.at(-1)?.end ?? 0,
        end: nth === pictures ? end : onBeat(start + ((end - start) * nth) / pictures),
      }
      shots.push({
        kind: isBox ? 'box' : (order[place % order.length] ?? 'words'),
        ...picture,
        text,
        since: start,
        picture,
        place,
      })
    }
  }
  const ending = { start: room, end: seconds }
  const place = (shots.at(-1)?.place ?? -1) + 1
  return [...shots, { kind: 'end', ...ending, text: '', since: room, picture: ending, place }]
}

const onBeat = (seconds: number) => Math.round(seconds / BEAT_SECONDS) * BEAT_SECONDS

const readingTime = (text: string) => 1 + 0.3 * text.split(/\s+/).length

/** Breaks a long sentence where a speaker would breathe, or else in its middle. */
export function phrasesOf(sentence: string): string[] {
  const text = sentence.trim()
  if (text.length <= PHRASE_MAX) return text ? [text] : []
  const middle = text.length / 2
  const breaks = (pattern: RegExp) =>
    [...text.matchAll(pattern)]
      .map(({ index, 0: mark }) => index + mark.length)
      .filter((at) => Math.abs(at - middle) < 0.32 * text.length)
      .toSorted((one, other) => Math.abs(one - middle) - Math.abs(other - middle))[0]
  const at =
    breaks(/[,;:–—]\s+/g) ??
    breaks(/\s+(?=(?:and|but|or|so|because|when|while|that|which|with|for)\b)/gi) ??
    breaks(/\s+/g)
  if (at === undefined) return [text]
  return [text.slice(0, at), text.slice(at)].flatMap(phrasesOf)
}
