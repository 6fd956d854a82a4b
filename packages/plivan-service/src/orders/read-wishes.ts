import { anyOf, says } from '../word-patterns.ts'
import type { Wishes } from './order.ts'
import { quotesIn } from './quotes.ts'

export const MOODS = ['calm', 'warm', 'bright', 'playful', 'dramatic'] as const
export type Mood = (typeof MOODS)[number]

/** The words for each kind of music that the service has. */
const MOOD_WORDS = [
  [
    'calm',
    says(
      'calm, calmer, quiet, quieter, dreamy, soft, softer, gentle, peaceful, slow, relaxing, ambient',
    ),
  ],
  ['warm', says('warm, cosy, cozy, tender, romantic, acoustic, piano')],
  ['bright', says('bright, upbeat, happy, cheerful, energetic, fresh, fast, summery, pop')],
  ['playful', says('playful, funny, cheeky, quirky, light-hearted')],
  ['dramatic', says('dramatic, epic, tense, powerful, cinematic, dark')],
] as const

/** Quoted words may also name a video to go by. These say that they are meant for the picture. */
const FOR_PICTURE = says(
  'words?, text, says?, saying, write, written, reads?, reading, put, add, caption, headline, slogan, title, open with, opens with, opening with, begin with, end with, ends with, ending with, instead',
)
/** Beside quotes, so few letters ask for nothing else. */
const ALONE_MAX = 12

const SHAPES = [
  ['1:1', says('square, 1:1')],
  ['16:9', says('wide, landscape, horizontal, widescreen, 16:9')],
  ['4:5', says('portrait, 4:5')],
  ['9:16', says('tall, upright, vertical, 9:16')],
] as const

const SECONDS = /\b(\d{1,3})[\s-]*(?:s|secs?|seconds?)\b/i
const MINUTES = /\b(\d{1,2}|an?|one|two|half an?)[\s-]*min(?:ute)?s?\b/i
export const SECONDS_MIN = 5
export const SECONDS_MAX = 60
const SHORTER = says('shorter, shorten, trim')
const LONGER = says('longer, lengthen')

const NO_MUSIC = says(
  `${anyOf('no, without, without any, take off the, take out the, take away the, remove the, mute, mute the')} ${anyOf('music, sound')}, mute it, silent`,
)
const MUSIC = /\b(?:music|sound|song|tune)/i
const NO_WORDS = says(
  `${anyOf('no, without, without any, take off the, remove the, drop the')} ${anyOf('words, text, captions?')}, ${anyOf('words, text, captions?')} off`,
)

const PLACES = [
  ['top', says('at the top, to the top, on the top, higher up, further up, up top')],
  ['bottom', says('at the bottom, to the bottom, on the bottom, lower down, further down')],
  ['middle', says(`${anyOf('in, to')} the ${anyOf('middle, centre, center')}`)],
] as const

const TONES = [
  ['warm', says('warm, warmer, golden, sunset, candlelight')],
  ['cool', says('cool, cooler, cold, colder')],
  ['light', says('bright, brighter, lighter, sunnier, daylight, more light')],
  ['dark', says('dark, darker, moodier, evening, night, dimmer')],
] as const
const PACES = [
  ['slow', says('slow, slower, slowly, calmer, quieter')],
  ['fast', says('fast, faster, quicker, snappier, livelier, more energy')],
] as const
const CLOSER = says('close, closer, close-up, nearer, zoom in, bigger, larger, more of the product')

const found = <Value>(list: readonly (readonly [Value, RegExp])[], text: string) =>
  list.find(([, pattern]) => pattern.test(text))?.[0]

/** The music that a word names, or undefined for music that the service does not have. */
export const moodNamed = (words: string) => found(MOOD_WORDS, words)

/** Reads what somebody wants of a video or picture: exact words, length, shape, music and light. */
export function readWishes(text: string, before: { seconds: number }): Wishes {
  const quotes = quotesIn(text)
  const rest = quotes.reduce((words, quote) => words.replace(quote, ''), text)
  const quoted = FOR_PICTURE.test(rest) || rest.trim().length < ALONE_MAX ? quotes : []
  const length = secondsIn(rest) ?? relativeLength(rest, before.seconds)
  const shape = found(SHAPES, rest)
  const place = found(PLACES, rest)
  const mood = MUSIC.test(rest) ? moodNamed(rest) : undefined
  const music = NO_MUSIC.test(rest) ? null : mood
  const lines = quoted.length > 0 ? quoted : NO_WORDS.test(rest) ? [] : undefined
  const look = MUSIC.test(rest) ? '' : rest
  const tone = found(TONES, look)
  const pace = found(PACES, look)
  return {
    ...(lines && { lines }),
    ...(place && { place }),
    ...(length && { seconds: Math.min(SECONDS_MAX, Math.max(SECONDS_MIN, length)) }),
    ...(shape && { shape }),
    ...(music !== undefined && { music }),
    ...(tone && { tone }),
    ...(pace && { pace }),
    ...(CLOSER.test(look) && { isNear: true }),
  }
}

/** How long a video is to be, as somebody has said it. */
export function secondsIn(text: string) {
  const minutes = MINUTES.exec(text)?.[1]?.toLowerCase()
  if (minutes?.startsWith('half')) return 30
  if (minutes) return 60 * (Number(minutes) || (minutes === 'two' ? 2 : 1))
  return Number(SECONDS.exec(text)?.[1]) || undefined
}

/** What standing rules forbid, as far as films can follow them. */
export const bansIn = (rules: readonly string[]): Wishes => ({
  ...(rules.some((rule) => NO_WORDS.test(rule)) && { lines: [] }),
  ...(rules.some((rule) => NO_MUSIC.test(rule)) && { music: null }),
})

/** "A bit shorter" takes a third away. */
function relativeLength(text: string, seconds: number) {
  if (SHORTER.test(text)) return Math.round((seconds * 2) / 3)
  return LONGER.test(text) ? Math.round((seconds * 3) / 2) : undefined
}
