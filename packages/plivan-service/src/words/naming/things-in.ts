import { isKnownThing } from '../../products/product-kind.ts'
import { isUnknown, sensesIn } from '../senses.ts'
import { type Lead, leadBefore } from './lead-before.ts'
import { nameEnd } from './name-end.ts'
import { isArticle, isCapital, isMark, isInGroup, isSmall, type Written } from './written.ts'

/** Something in a text that may be for sale, or its name. */
export interface PossibleProduct {
  name: string
  /** Undefined if it can only be the name of another thing. */
  lead: Lead | undefined
  /** The range of its words in the text */
  from: number
  to: number
  /** Whether it is a common product */
  isKnown: boolean
  /** Whether it is a proper name, such as "Wren Vase" or “Dusk” */
  isTitle: boolean
}

const WORDS_MAX = 5

/** Returns everything in a text that may be for sale, in order. */
export function thingsIn(text: string, words: readonly Written[]): PossibleProduct[] {
  const things: PossibleProduct[] = []
  for (let at = 0; at < words.length; at += 1) {
    const isQuote = words[at]?.is === 'quote'
    const to = isQuote ? at + 1 : nameEnd(words, at)
    if (to === at) continue
    const from = withoutPraise(words, at, to)
    const own = words.slice(from, to)
    const name = isQuote ? (words[at]?.value ?? '') : text.slice(own[0]?.from, own.at(-1)?.to)
    const isKnown = isSoldOften(name)
    // At the beginning of a sentence, "Soap" has a capital anyway.
    const isCapitalised = own.length > 1 || !isKnown || !isMark(words[from - 1])
    const isTitle = isQuote || (isCapitalised && !own.some(isSmall))
    const lead = leadBehind(words, to) ?? leadBefore(words, from)
    const isGiven = lead === 'called' || lead === 'named'
    const thing = { name, lead: isQuote && !isGiven ? undefined : lead, from, to, isKnown, isTitle }
    // As names, "Velvet Day" does not mean a day, nor "Sunny" the light.
    const isName = isQuote || (isTitle && isGiven)
    if (isName || mayBeSold(words, thing)) things.push(thing)
    at = to - 1
  }
  return things
}

/**
 * Skips praise and verbs before a thing: "our little cardigan", "we knit socks". "The Little Lamb
 * cardigan" keeps its name.
 */
function withoutPraise(words: readonly Written[], from: number, to: number) {
  const isPraise = (at: number) =>
    (isInGroup(words[at], 'praise', 'fresh') &&
      !(isCapital(words[at]) && isCapital(words[at + 1]))) ||
    (isInGroup(words[at], 'sells') && isInGroup(words[at - 1], 'we', 'light'))
  let first = from
  while (first < to - 1 && isPraise(first)) first += 1
  return first
}

function mayBeSold(words: readonly Written[], { name, from, to, isKnown }: PossibleProduct) {
  const [first, last] = [words[from], words[to - 1]]
  const isOther =
    isInGroup(last, 'unsold', 'shop', 'people') ||
    (isInGroup(first, 'people') && !isKnown) ||
    (first === last && isInGroup(first, 'unsoldAlone')) ||
    // "A dog eating this"
    (last?.plain.endsWith('ing') && isArticle(words[to]))
  // Words with another meaning are not names: "more light", "calm music"
  return to - from <= WORDS_MAX && !isOther && (isKnown || sensesIn(name, []).some(isUnknown))
}

/**
 * Whether many shops sell such a thing. "Teapot Moss" counts as a teapot, but "Italian leather" is
 * only a material.
 */
function isSoldOften(name: string) {
  const [thing = ''] = /^\p{Ll}.*?(?= \p{Lu}|$)/u.exec(name) ?? [name]
  const ends = thing.split(' of ').map((part) => part.split(' ').at(-1) ?? '')
  return ends.some(isKnownThing) && !/\b(?:leather|glass)$/i.test(thing)
}

/**
 * What the words after a thing say about it: "Fig & cedar is the name", "our bath bombs are back"
 */
function leadBehind(words: readonly Written[], to: number): Lead | undefined {
  const behind = words.slice(to, to + 6)
  const [verb, the, name] = behind
  if (verb?.plain === 'are' && behind.some(({ plain }) => plain === 'back')) return 'sold'
  const isName = /^(?:is|as)$/.test(verb?.plain ?? '') && isArticle(the) && isInGroup(name, 'name')
  // "Fern & Ember is the name of our shop"
  return isName && !behind.some((word) => isInGroup(word, 'shop')) ? 'called' : undefined
}
