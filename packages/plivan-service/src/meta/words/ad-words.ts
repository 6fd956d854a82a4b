import {
  AD_HEADLINE_SUGGESTION_MAX,
  AD_NAME_SUGGESTION_MAX,
  AD_TEXT_SUGGESTION_MAX,
  AD_WORDS_COUNT,
  type AdCopyVariant,
} from '@plivan/contract/records/ad-words.ts'
import type { ProductKind } from '../../products/product-kind.ts'
import { withEnd } from '../../reading/sentences.ts'
import { productInWords } from '../../tickets/life/plan-words.ts'
import { freshLines, pairsOf } from './fresh-lines.ts'
import type { Subject } from './subject.ts'

// Lines that fit any product. Anything specific comes from the product's own description.
const OPENINGS = [
  'You have walked past this before.',
  'It is the small things that stay.',
  'You do not need a reason.',
  'Some things are better when you see them.',
]
const ENDINGS = [
  'See it up close.',
  'Easy to love.',
  'Have a look.',
  'Good for you, better as a gift.',
  'Take your time with it.',
  'You will know when you see it.',
  'Keep it, or give it away.',
  'Find yours.',
]

/** Words that fit one kind of product but would sound odd for another. */
const KIND_WORDS: Record<ProductKind, { openings: string[]; firsts: string[]; seconds: string[] }> =
  {
    home: {
      openings: ['Some evenings ask for very little.', 'Every room needs one good thing.'],
      firsts: ['Quiet', 'Slow', 'Warm', 'Soft', 'Calm', 'Bright', 'Long', 'Good'],
      seconds: ['evenings', 'mornings', 'Sundays', 'rooms', 'corners', 'hours', 'nights', 'homes'],
    },
    care: {
      openings: ['Five minutes that are yours.', 'Your hands did a lot today.'],
      firsts: ['Soft', 'Slow', 'Calm', 'Fresh', 'Good', 'Gentle', 'Quiet', 'Simple'],
      seconds: ['mornings', 'evenings', 'minutes', 'hands', 'habits', 'Sundays', 'days', 'starts'],
    },
    kitchen: {
      openings: ['The first cup decides the day.', 'They always end up in the kitchen.'],
      firsts: ['Good', 'Slow', 'Warm', 'Long', 'Bright', 'Simple', 'Quiet', 'Happy'],
      seconds: [
        'mornings',
        'breakfasts',
        'tables',
        'Sundays',
        'kitchens',
        'guests',
        'dinners',
        'days',
      ],
    },
    wear: {
      openings: ['You will reach for it every morning.', 'It gets better the more you wear it.'],
      firsts: ['Good', 'Easy', 'Long', 'Busy', 'Bright', 'Simple', 'Big', 'Small'],
      seconds: ['days', 'weekends', 'trips', 'mornings', 'Mondays', 'looks', 'plans', 'journeys'],
    },
    food: {
      openings: ['One taste, and you will see.', 'Save some for the others.'],
      firsts: ['Good', 'Slow', 'Long', 'Happy', 'Warm', 'Simple', 'Lazy', 'Sweet'],
      seconds: [
        'breakfasts',
        'dinners',
        'tables',
        'Sundays',
        'guests',
        'picnics',
        'evenings',
        'days',
      ],
    },
    any: {
      openings: ['Made well, and it shows.', 'You will wonder how you did without.'],
      firsts: ['Good', 'Simple', 'Bright', 'Better', 'Happy', 'Easy', 'Small', 'Big'],
      seconds: ['days', 'ideas', 'gifts', 'mornings', 'plans', 'surprises', 'habits', 'starts'],
    },
  }

const TAKES = ['', 'close up', 'first line', 'gift', 'calm', 'question', 'short', 'story']

/**
 * Suggests names for an ad, made of a few words and the date, such as "hearth candle close up (dec
 * 23)".
 */
export function adNames({ title, name }: Subject, day: string, used: string[]) {
  const names = pairsOf([title, name], TAKES).map(([about, take]) => {
    const words = `${about} ${take}`
      .toLowerCase()
      // Keeps the decimal point in "12.50", which would otherwise become another price.
      .replace(/[^\p{L}\d ](?!(?<=\d[.,])\d)/gu, '')
      .trim()
    const room = AD_NAME_SUGGESTION_MAX - day.length - 3
    return `${words.slice(0, room).trim()} (${day})`
  })
  const numbered = TAKES.map((_, at) => `take ${at + 2} (${day})`)
  return freshLines([...names, ...numbered], AD_WORDS_COUNT, used)
}

export function headlines(
  { headline, name, lines, kind }: Subject,
  used: string[],
  count = AD_WORDS_COUNT,
) {
  const { firsts, seconds } = KIND_WORDS[kind]
  const product = productInWords({ name })
  const short = [
    headline,
    ...lines.map((line) => line.replace(/\.$/, '')),
    `Meet ${product}`,
    `Say hello to ${product}`,
    ...pairsOf(firsts, seconds).map(([first, second]) => `${first} ${second} start here`),
  ]
  return freshLines(short.filter(isWithin(AD_HEADLINE_SUGGESTION_MAX)), count, used)
}

const openingsFor = ({ lines, kind }: Subject) => [
  ...lines,
  ...KIND_WORDS[kind].openings,
  ...OPENINGS,
]

export function texts(subject: Subject, used: string[]) {
  const pairs = pairsOf(openingsFor(subject), ENDINGS).map((pair) => pair.join(' '))
  const [first, second] = subject.lines
  // A single line would only repeat the headline.
  const ownWords = second ? [`${first} ${second}`] : []
  const fitting = [...ownWords, ...pairs].filter(isWithin(AD_TEXT_SUGGESTION_MAX))
  return freshLines(fitting, AD_WORDS_COUNT, used)
}

const DESCRIPTIONS = ['See it up close', 'Find yours', 'Good as a gift', 'Have a look']

const ANGLES = ['short-core', 'proven-hook', 'gift-for-someone', 'emotional/memorial'] as const

/** Writes the brand's own copy: longer texts, each from a different angle. */
export function brandCopy(subject: Subject, used: string[]): AdCopyVariant[] {
  const heads = headlines(subject, used, ANGLES.length)
  const hooks = freshLines(openingsFor(subject), ANGLES.length, used)
  const bodies = pairsOf(hooks, ENDINGS).map(([hook, ending]) =>
    [hook, ending, withEnd(`See ${productInWords(subject)}`)].join('\n\n'),
  )
  const written = freshLines(bodies, ANGLES.length, used)
  return ANGLES.map((angle, at) => ({
    angle,
    text: written[at] ?? '',
    headline: heads[at] ?? subject.headline,
    description: DESCRIPTIONS[at] ?? '',
  }))
}

const isWithin = (max: number) => (line: string) => line.length <= max
