import {
  AD_HEADLINE_SUGGESTION_MAX,
  AD_NAME_SUGGESTION_MAX,
  AD_TEXT_SUGGESTION_MAX,
  AD_WORDS_COUNT,
  type AdCopyVariant,
} from '@plivan/contract/records/ad-words.ts'
import { freshLines, pairsOf } from './fresh-lines.ts'
import type { Subject } from './subject.ts'

// The lines fit any product, since nobody here knows what else would be true of it.
const OPENINGS = [
  'Some evenings ask for very little.',
  'You have walked past this before.',
  'It is the small things that stay.',
  'You do not need a reason.',
]
const ENDINGS = [
  'See it up close.',
  'Yours for years.',
  'Have a look.',
  'Good for you, better as a gift.',
  'Take your time with it.',
  'You will know when you see it.',
  'Keep it, or give it away.',
  'Find yours.',
]
const MOODS = ['Quiet', 'Slow', 'Warm', 'Good', 'Soft', 'Simple', 'Bright', 'Small']
const TIMES = ['evenings', 'mornings', 'Sundays', 'rooms', 'habits', 'corners', 'gifts', 'hours']
const TAKES = ['', 'close up', 'first line', 'gift', 'calm', 'question', 'short', 'story']

/** Names for an ad: words and the day, "hearth candle close up (dec 23)". */
export function adNames({ title, name }: Subject, day: string, used: string[]) {
  const names = pairsOf([title, name], TAKES).map(([about, take]) => {
    const words = `${about} ${take}`
      .toLowerCase()
      .replace(/[^\p{L}\d ]+/gu, '')
      .trim()
    const room = AD_NAME_SUGGESTION_MAX - day.length - 3
    return `${words.slice(0, room).trim()} (${day})`
  })
  const numbered = TAKES.map((_, at) => `take ${at + 2} (${day})`)
  return freshLines([...names, ...numbered], AD_WORDS_COUNT, used)
}

export function headlines({ title, name, lines }: Subject, used: string[], count = AD_WORDS_COUNT) {
  const short = [
    title,
    ...lines.map((line) => line.replace(/\.$/, '')),
    `Meet the ${name}`,
    `Say hello to the ${name}`,
    ...pairsOf(MOODS, TIMES).map(([mood, time]) => `${mood} ${time} start here`),
  ]
  return freshLines(short.filter(isWithin(AD_HEADLINE_SUGGESTION_MAX)), count, used)
}

export function texts({ lines }: Subject, used: string[]) {
  const pairs = pairsOf([...lines, ...OPENINGS], ENDINGS).map((pair) => pair.join(' '))
  const ownWords = lines.slice(0, 2).join(' ')
  const fitting = [ownWords, ...pairs].filter(Boolean).filter(isWithin(AD_TEXT_SUGGESTION_MAX))
  return freshLines(fitting, AD_WORDS_COUNT, used)
}

const DESCRIPTIONS = ['See it up close', 'Find yours', 'Good as a gift', 'Have a look']

const ANGLES = ['short-core', 'proven-hook', 'gift-for-someone', 'emotional/memorial'] as const

/** The brand's own copy: longer texts, each written from another angle. */
export function brandCopy(subject: Subject, used: string[]): AdCopyVariant[] {
  const heads = headlines(subject, used, ANGLES.length)
  const hooks = freshLines([...subject.lines, ...OPENINGS], ANGLES.length, used)
  const bodies = pairsOf(hooks, ENDINGS).map(([hook, ending]) =>
    [hook, ending, `See the ${subject.name}.`].join('\n\n'),
  )
  const written = freshLines(bodies, ANGLES.length, used)
  return ANGLES.map((angle, at) => ({
    angle,
    text: written[at] ?? '',
    headline: heads[at] ?? subject.title,
    description: DESCRIPTIONS[at] ?? '',
  }))
}

const isWithin = (max: number) => (line: string) => line.length <= max
