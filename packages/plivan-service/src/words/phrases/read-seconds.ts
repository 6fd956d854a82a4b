import { SECONDS_MAX, SECONDS_MIN } from '../../orders/order.ts'
import type { About, Read, PieceContent, Stretch } from '../pieces.ts'
import { isPause, isUnknown, isWord, means, type Sense } from '../senses.ts'
import { type Form, formAt } from './forms.ts'

type Words = Pick<About, 'senses'>

/** Converts the words that match a form, and their numbers in seconds, to pieces. */
type Says = (seconds: number[], words: readonly Sense[], at: number, about: Words) => PieceContent[]

const lasts = (seconds: number): PieceContent[] => [
  { is: 'wish', wishes: { seconds: Math.round(seconds) } },
]
const changes = (stretch: Stretch): PieceContent[] => [{ is: 'wish', wishes: {}, stretch }]

const first: Says = ([seconds = 0]) => lasts(seconds)
const last: Says = (seconds) => lasts(seconds.at(-1) ?? 0)
const lengthens = ({ means: { size, more, lengthen } }: Sense) =>
  size === 'longer' || more !== undefined || lengthen === 'longer'
const byThese: Says = ([seconds = 0], words) =>
  changes({ plus: words.some(lengthens) ? seconds : -seconds })

/** "Two videos of the mug, 15 and 30 seconds", "between 15 and 30 seconds" */
const both: Says = (seconds, words, at, about) => {
  if (isWord(about.senses[at - 1], 'between', 'from')) return last(seconds, words, at, about)
  // One film cannot have both lengths.
  if (!hasTwoVideos(about.senses.slice(0, at))) return [{ is: 'unknown' }]
  return seconds.flatMap((each): PieceContent[] => [
    { is: 'thing', thing: { slugs: [], count: 1 } },
    ...lasts(each),
  ])
}

const hasTwoVideos = (before: readonly Sense[]) =>
  before.some(
    ({ value }, at) =>
      value === '2' && before.slice(at, at + 4).some((sense) => means(sense, 'media')),
  )

/** All ways to give a length. The first match counts. */
const FORMS: readonly (readonly [Form, Says])[] = [
  // "Half a minute"
  [['length'], (_, [word]) => lasts(Number(word?.means.length))],
  // "Twice as long"
  [['times'], (_, [word]) => changes({ times: Number(word?.means.times) })],
  // "20% shorter"
  [
    ['percent', 'size'],
    (_, [share, size]) =>
      changes({ times: 1 + (size && lengthens(size) ? 0.01 : -0.01) * Number(share?.value) }),
  ],
  // "Add 5 seconds", "shorter by 3 seconds", "one more second", "5 seconds off"
  [[['lengthen', 'size'], 'thing?', '=by?', 'number', 'seconds'], byThese],
  [['number', 'more', 'seconds'], byThese],
  [['number', 'seconds', ['size', 'more', 'off']], byThese],
  // "5 seconds too long"
  [
    ['number', 'seconds', '=too', 'long'],
    ([seconds = 0], words) =>
      changes({ plus: words.at(-1)?.means.long === 'longer' ? -seconds : seconds }),
  ],
  // "15 is too long" does not give a new length.
  [['number', 'seconds?', 'is', '=too', 'long'], () => [{ is: 'talk' }]],
  // "Cut the video to 10"
  [
    [['lengthen', 'size'], 'thing?', 'the?', 'media?', ['=to', '=down to'], 'number', 'seconds?'],
    last,
  ],
  [['size', '=than', 'number', 'seconds'], last],
  // "20 seconds instead of 15", "30 instead of 15 seconds"
  [['number', 'seconds', ['=instead of', '=not', '=rather than'], 'number', 'seconds?'], first],
  [['number', ['instead', 'refuse'], 'number', 'seconds'], first],
  [['number', 'seconds?', 'and', 'number', 'seconds'], both],
  // "10-15 seconds", "5 or 6 seconds"
  [['number', 'seconds?', ['into', 'until', '=-', '=–', '=or'], 'number', 'seconds'], last],
  [['number', 'seconds'], first],
]

/** Reads how long a film should be: "15 seconds", "half a minute", "30 instead of 15 seconds". */
export function readSeconds(at: number, about: Words): Read | undefined {
  const { senses } = about
  if (isOther(at, senses)) return undefined
  for (const [form, says] of FORMS) {
    const words = formAt(form, at, senses)
    if (words) return { to: at + words.length, says: says(secondsOf(words), words, at, about) }
  }
  // "20 sek" may be money too.
  const [crowns] = /^[1-6]?\d(?= ?sek$)/.exec(senses[at]?.plain ?? '') ?? []
  const seconds = crowns ?? (isBare(at, senses) ? senses[at]?.value : undefined)
  return seconds === undefined ? undefined : { to: at + 1, says: lasts(Number(seconds)) }
}

/** Returns the numbers among the words, converted to seconds by the unit that follows each. */
const secondsOf = (words: readonly Sense[]) =>
  words.flatMap(({ is, value }, at) => {
    const unit = words.slice(at).find((sense) => means(sense, 'seconds'))
    return is === 'number' ? Number(value) * Number(unit?.means.seconds ?? 1) : []
  })

/**
 * "The first 3 seconds" is a part of a film, but "first 6 seconds, second 10" is about two films.
 */
export const isPartOfFilm = (nth: number, senses: readonly Sense[]) =>
  isWord(senses[nth], 'first', 'last') &&
  !senses.some((sense, at) => at !== nth && means(sense, 'nth', 'other'))

/**
 * Whether a number is not a length: "it dries in 60 seconds" is about a product, and "a 90s jacket"
 * about a decade.
 */
function isOther(at: number, senses: readonly Sense[]) {
  const [before, last, number, unit, next] = [-2, -1, 0, 1, 2].map((place) => senses[at + place])
  const isPart =
    isPartOfFilm(at - 1, senses) ||
    means(last, 'until') ||
    isWord(last, 'after', 'within', 'every', 'at')
  // "My husband wants to see it first, give me ten minutes"
  const isEnd = isPause(next) || next?.plain === 'to'
  const isWait = last?.plain === 'give me' && unit?.means.seconds === '60' && isEnd
  const isDecade = unit?.plain === 's' && /^[5-9]0$/.test(number?.value ?? '')
  // "30 seconds is too much" does not ask for 30 seconds.
  const isTooLong = means(unit, 'seconds') && means(next, 'tooMany')
  // "One of the three is too long"
  const isCount = means(unit, 'is') && Number(number?.value) < SECONDS_MIN
  return (
    (isPart && means(unit, 'seconds')) ||
    isWait ||
    isTooLong ||
    isCount ||
    (last?.plain === 'in' && isUnknown(before)) ||
    (isDecade && (means(next, 'whole') || isUnknown(next)))
  )
}

/**
 * A bare number is a length if the words before it are about one: "too long, make it 15", "the
 * first 10 seconds, the second 20"
 */
function isBare(at: number, senses: readonly Sense[]) {
  const [number, next] = senses.slice(at, at + 2)
  const last = senses[at - 1]
  const before = senses.slice(Math.max(0, at - 8), at)
  const isFor = isPause(last) && next?.plain === 'for'
  const isListed =
    (isFor || last?.is === 'product' || last?.plain === 'one' || means(last, 'nth', 'other')) &&
    before.some((sense, place) => means(sense, 'seconds') && before[place - 1]?.is === 'number')
  const isToldLong =
    isListed || before.some((sense) => means(sense, 'long') || isWord(sense, 'length'))
  const isMeant = isFor || isPause(next) || means(next, 'courtesy', 'want')
  const seconds = number?.is === 'number' ? Number(number.value) : 0
  return isToldLong && isMeant && seconds >= SECONDS_MIN && seconds <= SECONDS_MAX
}
