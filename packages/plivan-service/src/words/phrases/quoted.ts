import { isNameInQuotes } from '../name-in-quotes.ts'
import type { About } from '../pieces.ts'
import { isPause, isStop, isWord, means, type Sense } from '../senses.ts'
import { isMissed } from './remarks.ts'

const LONGEST = 14

/** A quote with the words that lead to it, and the next one with the words between */
export interface Quoted {
  at: number
  led: readonly Sense[]
  words: string
  between: readonly Sense[]
  next: { at: number; words: string } | undefined
}

/** Returns the quote that the words from `start` on lead to, if there is one. */
export function quotedFrom(start: number, about: About): Quoted | undefined {
  const { senses } = about
  if (senses[start]?.is !== 'quote' && !isLead(senses[start])) return undefined
  const at = quoteFrom(start, about)
  if (at === undefined) return undefined
  const led = senses.slice(start, at)
  // "One says “A” and the other “B”"
  const isOfOther = means(led[0], 'and') && led.some((sense) => means(sense, 'other', 'nth'))
  if (isOfOther && !led.some((sense) => means(sense, 'text', 'say'))) return undefined
  // "There are no words on it, please write “New”"
  if (led.some((_, place) => isMissed(start + place, about))) return undefined
  const next = quoteFrom(at + 1, about)
  return {
    at,
    led,
    words: senses[at]?.value ?? '',
    between: next === undefined ? [] : senses.slice(at + 1, next),
    next: next === undefined ? undefined : { at: next, words: senses[next]?.value ?? '' },
  }
}

/** "A video like “Lights off”" and "the candle called “Dawn”" do not ask for words on a result. */
const REFERS = ['like', 'called', 'named', 'follow', 'follows', 'as']

/** Whether a quote is only a name or an old text, and not something to write. */
export function isOnlyNamed({ at, led }: Quoted, { senses }: About) {
  const start = at - led.length
  // "It should say “Made by hand”, not “Hand made”"
  const isOld =
    isWord(led[0], 'not') && isPause(senses[start - 1]) && senses[start - 2]?.is === 'quote'
  return (
    isOld || isNameInQuotes(at, senses) || led.slice(-2).some((sense) => isWord(sense, ...REFERS))
  )
}

const isLead = (sense?: Sense) =>
  (sense?.is === 'number' && Number(sense.value) < 9) ||
  means(sense, 'say', 'change', 'make', 'end', 'must', 'refuse', 'instead', 'is', 'isNot') ||
  means(sense, 'text', 'nth', 'the', 'a', 'thing', 'with', 'in', 'and', 'also', 'more', 'only') ||
  isWord(sense, 'start', 'starts', 'begin', 'begins', 'open', 'opens', 'typo', 'there', ...REFERS)

/** Finds the next quote in the same sentence, if only words that lead to it come before it. */
function quoteFrom(start: number, { senses }: About) {
  let isOfText = false
  for (let at = start; at < Math.min(senses.length, start + LONGEST); at += 1) {
    const sense = senses[at]
    if (sense?.is === 'quote') return at
    if (isStop(sense) && sense?.plain !== ':') return undefined
    const isBetween =
      isLead(sense) ||
      means(sense, 'filler', 'courtesy', 'of', 'media') ||
      sense?.is === 'product' ||
      sense?.is === 'mark'
    // "Make a picture with “Hi”" orders a picture, but "the headline of the video" means the text
    // on an existing one.
    isOfText ||= means(sense, 'text', 'of')
    if ((means(sense, 'media') || sense?.is === 'product') && !isOfText) return undefined
    // "The second one" does not mean a line.
    if (
      (sense?.is === 'number' || means(sense, 'nth')) &&
      !means(senses[at + 1], 'text') &&
      !(means(senses[at + 1], 'more') && means(senses[at + 2], 'text'))
    )
      return undefined
    // "The headline of the mug video", even if the shop lists no mug
    const isOfFilm = isOfText && means(senses[at + 1], 'media')
    // In a complaint, any words may come between two quotes.
    if (!isBetween && !isOfFilm && senses[start - 1]?.is !== 'quote') return undefined
  }
  return undefined
}
