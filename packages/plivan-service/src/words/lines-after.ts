import { sumsIn } from '@plivan/contract/money.ts'
import { type Before, USUAL_CALL, type Wishes } from '../orders/order.ts'
import { isSame, sharesWords, stands } from '../reading/same-words.ts'
import type { LineWish } from './pieces.ts'

const hasSum = (line: string) => sumsIn(line).length > 0

/** The line that some words mean: the same, one that holds them, or one that shares most of them. */
function lineOf(words: string, lines: readonly string[]) {
  for (const fits of [isSame, stands, sharesWords]) {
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

/** What stands on a result after all that was said of its words. */
export function linesAfter(wishes: readonly LineWish[], before: Before): Wishes {
  let lines: string[] | undefined
  const atEnd: Wishes = {}
  const present = () => lines ?? [...(before.lines ?? [])]
  for (const wish of wishes) {
    const { words = '', old = '', nth } = wish
    const there = present()
    const at = old ? lineOf(old, there) : -1
    const ofEnd = old && at < 0 ? endNamed(old, before) : undefined
    if (wish.do === 'clear') lines = []
    else if (wish.do === 'only') lines = written(words, [], before)
    else if (wish.do === 'remove' && nth !== undefined) lines = there.toSpliced(nth, 1)
    // "Write “A” on it" leaves what is there, but for a line that it corrects.
    else if (wish.do === 'on') {
      const like = lineOf(words, there)
      lines =
        like < 0
          ? [...there, words]
          : isSame(words, there[like])
            ? [...there]
            : there.with(like, words)
    } else if (ofEnd) atEnd[ofEnd] = words
    // A story may end with words of its own, and not with the usual call.
    else if (
      wish.do === 'end' ||
      (wish.do === 'place' && nth === -1 && before.ending && before.ending !== USUAL_CALL)
    )
      atEnd.ending = words
    else if (wish.do === 'remove')
      lines = at < 0 ? (there.length > 0 ? there : lines) : there.toSpliced(at, 1)
    else if (wish.do === 'replace')
      lines =
        at < 0
          ? there.length > 0
            ? there
            : [words]
          : there.with(at, withOther(there[at] ?? '', old, words))
    else if (wish.do === 'add first') lines = [words, ...there]
    else if (wish.do === 'add') lines = [...there, words]
    else if (wish.do === 'place' && there.length > 0) lines = withPlaced(words, nth, there)
    else lines = written(words, lines, before)
  }
  return { ...atEnd, ...(lines && { lines }) }
}

/** Words that stand there already move to their place, and others take it. */
function withPlaced(words: string, nth: number | undefined, lines: readonly string[]) {
  const others = lines.filter((line) => !isSame(words, line))
  if (nth !== undefined && others.length < lines.length)
    return others.toSpliced(nth < 0 ? others.length : nth, 0, words)
  const place =
    nth === undefined ? Math.max(0, lineOf(words, lines)) : nth < 0 ? lines.length - 1 : nth
  return place >= lines.length ? [...lines, words] : lines.with(place, words)
}

/** Other words on a picture leave its price. */
function written(
  words: string,
  lines: readonly string[] | undefined,
  { lines: before = [] }: Before,
) {
  const prices = hasSum(words) ? [] : before.filter(hasSum)
  return [
    ...(lines ?? []).filter((line) => !prices.includes(line) && !isSame(words, line)),
    words,
    ...prices,
  ]
}

/** What stands at the end of a film, each under the wish that changes it. */
function endNamed(old: string, before: Before) {
  if (stands(old, before.ending ?? USUAL_CALL)) return 'ending' as const
  return (['name', 'price', 'shop'] as const).find((key) => stands(old, before[key]))
}
