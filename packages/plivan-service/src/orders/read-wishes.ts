import { cannotDraw } from './cannot-draw.ts'
import { limitsIn } from './limits.ts'
import type { Wishes } from './order.ts'
import { quotesIn } from './quotes.ts'

export const MOODS = ['calm', 'warm', 'bright', 'playful', 'dramatic'] as const
export type Mood = (typeof MOODS)[number]

/** The words for each kind of music that the service has. */
const MOOD_WORDS: Record<Mood, string> = {
  calm: 'calm|quiet|dreamy|soft|gentle|peaceful|slow|relaxing|ambient',
  warm: 'warm|cosy|cozy|tender|romantic|acoustic|piano',
  bright: 'bright|upbeat|happy|cheerful|energetic|fresh|fast|summery|pop',
  playful: 'playful|funny|cheeky|quirky|light-hearted',
  dramatic: 'dramatic|epic|tense|powerful|cinematic|dark',
}

/** The music that a word names, or undefined for music that the service does not have. */
export const moodNamed = (words: string) =>
  MOODS.find((mood) => new RegExp(`\\b(?:${MOOD_WORDS[mood]})\\b`, 'i').test(words))

/** Quoted words may also name a video to go by. These say that they are meant for the picture. */
const SAYS =
  /\b(?:words?|text|says?|saying|write|written|reads?|reading|put|add|caption|headline|slogan|title|open(?:s|ing)? with|begin with|end(?:s|ing)? with|instead)\b/i
const ALONE_MAX = 12

const SHAPES = [
  ['1:1', /\b(?:square|1:1)\b/i],
  ['16:9', /\b(?:wide|landscape|horizontal|widescreen|16:9)\b/i],
  ['4:5', /\b(?:portrait|4:5)\b/i],
  ['9:16', /\b(?:tall|upright|vertical|9:16)\b/i],
] as const

const LENGTH = /\b(\d{1,3})[\s-]*(?:s|sec|secs|seconds?)\b/i
const MINUTES = /\b(\d{1,2}|an?|one|two|half an?)[\s-]*min(?:ute)?s?\b/i
export const SECONDS_MIN = 5
export const SECONDS_MAX = 60

const NO_MUSIC =
  /\b(?:no|without(?: any)?|take (?:off|out|away) the|remove the|mute(?: the)?) (?:music|sound)\b|\bmute it\b|\bsilent\b/i
const MUSIC = /\bmusic|\bsound|\bsong|\btune/i
const NO_WORDS =
  /\b(?:no|without(?: any)?|take off the|remove the|drop the) (?:words|text|captions?)\b|\b(?:words|text|captions?) off\b/i

const PLACES = [
  ['top', /\b(?:at|to|on) the top\b|\b(?:higher|further) up\b|\bup top\b/i],
  ['bottom', /\b(?:at|to|on) the bottom\b|\blower down\b|\bfurther down\b/i],
  ['middle', /\b(?:in|to) the (?:middle|centre|center)\b/i],
] as const

const MANNERS = {
  tone: [
    ['warm', /\b(?:warm(?:er)?|golden|sunset|candlelight)\b/i],
    ['cool', /\b(?:cool(?:er)?|cold(?:er)?)\b/i],
    ['light', /\b(?:bright(?:er)?|lighter|sunnier|daylight|more light)\b/i],
    ['dark', /\b(?:dark(?:er)?|moodier|evening|night|dimmer)\b/i],
  ],
  pace: [
    ['slow', /\b(?:slow(?:er|ly)?|calmer|quieter)\b/i],
    ['fast', /\b(?:fast(?:er)?|quicker|snappier|livelier|more energy)\b/i],
  ],
} as const

const CLOSER = /\b(?:close(?:r|-up)?|nearer|zoom in|bigger|larger)\b/i

const found = <Value>(list: readonly (readonly [Value, RegExp])[], text: string) =>
  list.find(([, pattern]) => pattern.test(text))?.[0]

/** Reads what somebody wants of a video or picture: exact words, length, shape, music and light. */
export function readWishes(text: string, before: { seconds: number }): Wishes {
  const quotes = quotesIn(text)
  const rest = quotes.reduce((words, quote) => words.replace(quote, ''), text)
  const quoted = SAYS.test(rest) || rest.trim().length < ALONE_MAX ? quotes : []
  const length = secondsIn(rest) ?? relativeLength(rest, before.seconds)
  const shape = found(SHAPES, rest)
  const place = found(PLACES, rest)
  const mood = MUSIC.test(rest) ? moodNamed(rest) : undefined
  const music = NO_MUSIC.test(rest) ? null : mood
  const lines = quoted.length > 0 ? quoted : NO_WORDS.test(rest) ? [] : undefined
  const look = MUSIC.test(rest) ? '' : rest
  const tone = found(MANNERS.tone, look)
  const pace = found(MANNERS.pace, look)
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
  return Number(LENGTH.exec(text)?.[1]) || undefined
}

/** What standing rules forbid, as far as films can follow them. */
export const bansIn = (rules: readonly string[]): Wishes => ({
  ...(rules.some((rule) => NO_WORDS.test(rule)) && { lines: [] }),
  ...(rules.some((rule) => NO_MUSIC.test(rule)) && { music: null }),
})

/** "A bit shorter" takes a third away. */
function relativeLength(text: string, seconds: number) {
  if (/\b(?:shorter|shorten|trim)\b/i.test(text)) return Math.round((seconds * 2) / 3)
  return /\b(?:longer|lengthen)\b/i.test(text) ? Math.round((seconds * 3) / 2) : undefined
}

/** Words that ask for something else, whatever that may be. */
const ANOTHER =
  /^\W*$|\b(?:another|again|different|something else|other|new|retry|redo|fresh|don['’]?t like|not (?:quite|right|good|this)|better|once more|surprise)\b/i

const WHAT_CHANGES =
  'This is something that I cannot do, and it cost nothing. I can change the words and their place, the length, the shape, the music, the light and the pace, or make another take.'

/** Why the service cannot do what a note asks for, or undefined when it can. */
export function whyUndone(note: string) {
  const thing = cannotDraw(note)
  if (thing) {
    return `I cannot add the ${thing}, and it cost nothing. If you have a photo with the ${thing} in it, ask for a new one and attach it.`
  }
  const [limit] = limitsIn(note, false)
  if (limit) return `${limit} It cost nothing.`
  const canDo = ANOTHER.test(note) || Object.keys(readWishes(note, { seconds: 15 })).length > 0
  return canDo ? undefined : WHAT_CHANGES
}

/** "Now square, 10 seconds" */
export function wishesInWords({ lines, place, seconds, shape, music, tone, pace, isNear }: Wishes) {
  const told = [
    lines && (lines.length > 0 ? lines.map((line) => `“${line}”`).join(' ') : 'no words'),
    place &&
      { top: 'words at the top', middle: 'words in the middle', bottom: 'words at the bottom' }[
        place
      ],
    shape && { '1:1': 'square', '16:9': 'wide', '4:5': 'portrait', '9:16': 'upright' }[shape],
    seconds && `${seconds} seconds`,
    music === null ? 'no music' : music && `${music} music`,
    tone &&
      { light: 'brighter', dark: 'darker', warm: 'in warmer light', cool: 'in cooler light' }[tone],
    pace && { slow: 'slower', fast: 'faster' }[pace],
    isNear && 'closer',
  ]
  return told.filter(Boolean).join(', ')
}
