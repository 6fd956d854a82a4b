import { sumsIn } from '@plivan/contract/money.ts'
import { hasPrice } from '../orders/offer.ts'
import { type Before, USUAL_CALL, type Wishes } from '../orders/order.ts'
import { isSameWording, sharesWords, containsWords } from '../reading/same-words.ts'
import type { LineWish } from './pieces.ts'

/**
 * Returns the index of the line that the words refer to: an identical one, else one that contains
 * them, else one that shares most of them. -1 if there is none.
 */
function lineOf(words: string, lines: readonly string[]) {
  for (const fits of [isSameWording, containsWords, sharesWords]) {
    const at = lines.findIndex((line) => fits(words, line))
    if (at >= 0) return at
  }
  return -1
}

/** "Replace “tea” with “coffee”" keeps the rest of the line. */
function withOther(line: string, old: string, words: string) {
  const from = line.toLowerCase().indexOf(old.toLowerCase())
  const all = from < 0 ? words : line.slice(0, from) + words + line.slice(from + old.length)
  return all.trim().replace(/^./u, (first) => first.toUpperCase())
}

/** The lines of a result before a wish, and what the wish says about them */
interface Lines {
  there: readonly string[]
  /** The lines after the earlier wishes. Undefined if none of these changed a line. */
  said: readonly string[] | undefined
  words: string
  old: string
  /** The index of the line that the old words refer to, or -1 */
  at: number
  nth: number | undefined
  before: Before
}

/** The lines after each kind of wish */
const AFTER: Readonly<Record<LineWish['do'], (lines: Lines) => readonly string[] | undefined>> = {
  clear: () => [],
  only: ({ words, before }) => written(words, [], before),
  // "Add “Free shipping” to both" may follow "Add “Free shipping” to the first one".
  add: ({ there, words }) => (there.includes(words) ? there : [...there, words]),
  'add first': ({ there, words }) => [words, ...there],
  // "Write “A” on it" adds a line, unless it corrects a similar one.
  on: ({ there, words }) => {
    const like = lineOf(words, there)
    if (like < 0) return [...there, words]
    return isSameWording(words, there[like]) ? there : there.with(like, words)
  },
  remove: ({ there, said, at, nth }) => {
    if (at < 0 && nth === undefined) return there.length > 0 ? there : said
    return there.toSpliced(nth ?? at, 1)
  },
  replace: ({ there, words, old, at }) => {
    if (at < 0) return there.length > 0 ? there : [words]
    return there.with(at, withOther(there[at] ?? '', old, words))
  },
  place: ({ there, said, words, nth, before }) =>
    there.length > 0 ? withPlaced(words, nth, there) : written(words, said, before),
  write: ({ said, words, before }) => written(words, said, before),
  end: ({ said }) => said,
}

/** Returns the lines of a result after all wishes about them. */
export function linesAfter(wishes: readonly LineWish[], before: Before): Wishes {
  let said: readonly string[] | undefined
  const atEnd: Wishes = {}
  for (const { do: kind, words = '', old = '', nth } of wishes) {
    const there = said ?? before.lines ?? []
    const at = old ? lineOf(old, there) : -1
    // If a film ends with its own words instead of the usual call, these count as its last line.
    const isOwnEnd = nth === -1 && before.ending && before.ending !== USUAL_CALL
    const isEnding = kind === 'end' || (kind === 'place' && isOwnEnd)
    const end = isEnding ? 'ending' : old && at < 0 ? endNamed(old, before) : undefined
    if (end) atEnd[end] = words
    else said = AFTER[kind]({ there, said, words, old, at, nth, before })
  }
  return { ...atEnd, ...(said && { lines: [...said] }) }
}

/** Words that are already on the result move to their new place. Others replace the line there. */
function withPlaced(words: string, nth: number | undefined, lines: readonly string[]) {
  const others = lines.filter((line) => !isSameWording(words, line))
  if (nth !== undefined && others.length < lines.length)
    return others.toSpliced(nth < 0 ? others.length : nth, 0, words)
  const place =
    nth === undefined ? Math.max(0, lineOf(words, lines)) : nth < 0 ? lines.length - 1 : nth
  return place >= lines.length ? [...lines, words] : lines.with(place, words)
}

/** New words leave the price on a picture, unless they contain a sum themselves. */
function written(
  words: string,
  lines: readonly string[] | undefined,
  { lines: before = [] }: Before,
) {
  const prices = sumsIn(words).length > 0 ? [] : before.filter(hasPrice)
  return [
    ...(lines ?? []).filter((line) => !prices.includes(line) && !isSameWording(words, line)),
    words,
    ...prices,
  ]
}

/**
 * Returns the part of a film's ending that the old words refer to, as the key of the wish that
 * changes it.
 */
function endNamed(old: string, before: Before) {
  if (containsWords(old, before.ending ?? USUAL_CALL)) return 'ending' as const
  return (['name', 'price', 'shop'] as const).find((key) => containsWords(old, before[key]))
}
