import { isKnownThing } from '../../products/product-kind.ts'
import { isUnknown, sensesIn } from '../senses.ts'
import { type Lead, leadTo } from './lead-to.ts'
import { nameEnd } from './name-end.ts'
import { isArticle, isCapital, isMark, isOne, isSmall, type Written } from './written.ts'

/** Something in a text that may be for sale, or its name. */
export interface Thing {
  name: string
  /** Undefined where it may only be the name of something else. */
  lead: Lead | undefined
  /** The places of its words among those of the text. */
  from: number
  to: number
  /** Whether many shops sell such a thing. */
  isKnown: boolean
  /** "Wren Vase" and “Dusk” are names of their own. */
  isTitle: boolean
}

const WORDS_MAX = 5

/** All that a text may speak of as for sale, in its order. */
export function thingsIn(text: string, words: readonly Written[]): Thing[] {
  const things: Thing[] = []
  for (let at = 0; at < words.length; at += 1) {
    const isQuote = words[at]?.is === 'quote'
    const to = isQuote ? at + 1 : nameEnd(words, at)
    if (to === at) continue
    const from = withoutPraise(words, at, to)
    const own = words.slice(from, to)
    const name = isQuote ? (words[at]?.value ?? '') : text.slice(own[0]?.from, own.at(-1)?.to)
    const isKnown = isSoldOften(name)
    // A sentence that begins with "Soap" has a capital for another reason.
    const isCapitalised = own.length > 1 || !isKnown || !isMark(words[from - 1])
    const isTitle = isQuote || (isCapitalised && !own.some(isSmall))
    const lead = leadBehind(words, to) ?? leadTo(words, from)
    const isGiven = lead === 'called' || lead === 'named'
    if (isQuote) things.push({ name, lead: isGiven ? lead : undefined, from, to, isKnown, isTitle })
    // What is called "Velvet Day" is no day.
    else if (
      (isGiven && isTitle && own.length > 1) ||
      mayBeSold(words, { name, from, to, isKnown })
    )
      things.push({ name, lead, from, to, isKnown, isTitle })
    at = to - 1
  }
  return things
}

/** "Our little cardigan" is a cardigan, and "the Little Lamb cardigan" keeps its name. "We knit socks" names socks. */
function withoutPraise(words: readonly Written[], from: number, to: number) {
  const isPraise = (at: number) =>
    (isOne(words[at], 'praise', 'fresh') && !(isCapital(words[at]) && isCapital(words[at + 1]))) ||
    (isOne(words[at], 'sells') && isOne(words[at - 1], 'we', 'light'))
  let first = from
  while (first < to - 1 && isPraise(first)) first += 1
  return first
}

function mayBeSold(
  words: readonly Written[],
  { name, from, to, isKnown }: Pick<Thing, 'name' | 'from' | 'to' | 'isKnown'>,
) {
  const [first, last] = [words[from], words[to - 1]]
  const isOther =
    isOne(last, 'unsold', 'shop', 'people') ||
    (isOne(first, 'people') && !isKnown) ||
    (first === last && isOne(first, 'unsoldAlone')) ||
    // "A dog eating this"
    (last?.plain.endsWith('ing') && isArticle(words[to]))
  // What is no name has another meaning: "more light", "calm music"
  return to - from <= WORDS_MAX && !isOther && (isKnown || sensesIn(name, []).some(isUnknown))
}

/** "Teapot Moss" is a teapot. "Italian leather" tells only a material. */
function isSoldOften(name: string) {
  const [thing = ''] = /^\p{Ll}.*?(?= \p{Lu}|$)/u.exec(name) ?? [name]
  return isKnownThing(thing.split(' ').at(-1) ?? '') && !/\b(?:leather|glass)$/i.test(thing)
}

/** What the words behind a thing say of it: "Fig & cedar is the name", "our bath bombs are back" */
function leadBehind(words: readonly Written[], to: number): Lead | undefined {
  const [verb, next] = words.slice(to).filter((word) => !isOne(word, 'light'))
  if (verb?.plain === 'are' && /^(?:back|here)$/.test(next?.plain ?? '')) return 'sold'
  return isNameBehind(words, to) ? 'called' : undefined
}

/** "Fig & cedar is the name" and "put Fig & cedar as the name", but not "is the name of our shop" */
function isNameBehind(words: readonly Written[], to: number) {
  const at = words.findIndex((word, place) => place > to && isOne(word, 'name'))
  const between = words.slice(to, at)
  return (
    at > to &&
    /^(?:is|are|as|should|would|must)$/.test(between[0]?.plain ?? '') &&
    between.every((word) => isArticle(word) || isOne(word, 'is', 'light', 'praise', 'fresh')) &&
    !words.slice(at, at + 4).some((word) => isOne(word, 'shop'))
  )
}
