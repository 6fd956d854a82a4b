import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import { tokensWithQuotes } from './asked-words.ts'
import { SAYING_LISTS, SAYINGS } from './lexicon/sayings.ts'
import type { Token } from './tokens.ts'
import { readerOf } from './wordings.ts'

const read = readerOf(SAYINGS, SAYING_LISTS)

type Saying = keyof typeof SAYINGS

/** Whether a text contains any phrase of one of the tables. */
export function textSays(what: Saying, text: string) {
  const words = tokensWithQuotes(text)
  return [-1, ...words.keys()].some((at) => read(what, words, at))
}

export const textBegins = (what: Saying, text: string) =>
  read(what, tokensWithQuotes(text), 0) !== undefined

/** Returns the last word of each phrase found, for example "20%" in "save 20%". */
export function wordsSaying(what: Saying, text: string) {
  const words = tokensWithQuotes(text)
  return words.flatMap((_, at) => words[read(what, words, at)?.last ?? -1] ?? [])
}

/** Returns the ranges of the phrases found in a text. */
export function placesSaying(what: Saying, text: string) {
  const words = tokensWithQuotes(text)
  return [-1, ...words.keys()].flatMap((at) => {
    const found = read(what, words, at)
    return found ? { from: words[at]?.from ?? 0, to: words[found.to - 1]?.to ?? text.length } : []
  })
}

/**
 * Returns a text without the phrases before and after its content: "Great! How about lazy Sundays,
 * please?"
 */
export function textBetween(before: Saying, after: Saying, text: string) {
  const words: readonly Token[] = tokensWithQuotes(text)
  let from = 0
  for (let next = read(before, words, 0); next; next = read(before, words, from)) from = next.to
  const isLast = (at: number) => (read(after, words, at)?.to ?? 0) >= words.length
  const to = words.findIndex((_, at) => at >= from && isLast(at))
  return text.slice(words[from]?.from, to < 0 ? undefined : words[to]?.from)
}

/**
 * Returns the number in "use version 1 again" and "v1 but brighter", but not in "brighter than
 * version 1".
 */
export function versionNamed(note: string) {
  const words = tokensWithQuotes(note)
  return words.flatMap(({ plain, value }, at) => {
    const [before, last] = [words[at - 2]?.plain, words[at - 1]?.plain]
    if (last === 'version' && before !== 'than') return value || []
    return last === 'than' ? [] : (/^v(\d+)$/.exec(plain)?.[1] ?? [])
  })[0]
}

/** "What did this cost?", but not "does it show the price?" */
export const asksCost = (text: string) => textSays('cost', text) && !textSays('priceShown', text)

/**
 * "Does that cost extra?" and "how long will it take?" are not about how a result looks or sounds.
 */
export const asksSideQuestion = (question: string) =>
  beginsAsQuestion(question) && (asksCost(question) || textSays('whenDone', question))
