import type { Product } from '../orders/product-callings.ts'
import { quotesIn } from '../orders/quotes.ts'
import { type Kind, keyOf, type Meanings, phraseAt } from './lexicon.ts'
import { namesIn } from './names.ts'
import { nearWord } from './near-words.ts'
import { type Token, tokensOf } from './tokens.ts'

/** Some words of a text, and all that they can mean. */
export interface Sense {
  is: Token['is'] | 'product'
  /** Where they stand in the text. */
  from: number
  to: number
  plain: string
  means: Meanings
  /** What a number, a quote, or money says. */
  value: string
  /** The products that they name. Of several, nobody knows which is meant. */
  slugs: readonly string[]
  isOtherNumber?: boolean
}

export const means = (sense: Sense | undefined, ...kinds: Kind[]) =>
  kinds.some((kind) => sense?.means[kind] !== undefined)

/** Whether a phrase is one of these, as it is written: small letters, straight apostrophes. */
export const isWord = (sense: Sense | undefined, ...words: string[]) =>
  sense !== undefined && words.includes(sense.plain)

/** A word that no table holds, such as the name of a thing. */
export const isUnknown = (sense?: Sense) =>
  sense?.is === 'word' && Object.keys(sense.means).length === 0

const UNMARKED_MAX = 2000

/** Marks at which a sentence ends, and those at which it takes a breath. */
const ENDS = /^(?:[.!?;…]|\n\s*|\p{Emoji_Presentation})$/u
const PAUSES = /^(?:[,:()–—-]|→)$/
export const isStop = (sense?: Sense) => !sense || (sense.is === 'mark' && ENDS.test(sense.plain))
export const isPause = (sense?: Sense) =>
  isStop(sense) || (sense?.is === 'mark' && PAUSES.test(sense.plain))

/** Reads what all words of a text can mean: names first, since they may hold any words, then phrases. */
export function sensesIn(
  text: string,
  products: readonly Product[],
  options: { isWholeOnly?: boolean } = {},
): Sense[] {
  // Nobody writes a text as long as that without a quotation mark for the words that shall stand on a picture.
  const isMarked = text.length > UNMARKED_MAX || /[“„«"]/.test(text)
  const tokens = tokensOf(text, isMarked ? [] : quotesIn(text))
  const names = new Map(namesIn(tokens, products, options).map((name) => [name.from, name]))
  const keys = tokens.map((token) => (token.is === 'word' ? nearWord(token.plain) : keyOf(token)))
  const senses: Sense[] = []
  for (let at = 0; at < tokens.length; at += 1) {
    const token = tokens[at]
    if (!token) break
    // "1." and "2)" begin the lines of a list.
    const isItem =
      token.is === 'number' &&
      /^[.)]$/.test(tokens[at + 1]?.plain ?? '') &&
      (at === 0 || tokens[at - 1]?.plain.startsWith('\n'))
    if (isItem) {
      at += 1
      continue
    }
    const name = names.get(at)
    const phrase = name ? undefined : phraseWithout(names, keys, at)
    const last = name?.to ?? at + Math.max(1, phrase?.words.length ?? 1) - 1
    const to = tokens[last]?.to ?? token.to
    senses.push({
      // Names of things that only the chat knows come as a star.
      is: name || token.plain === '*' ? 'product' : token.is,
      from: token.from,
      to,
      plain: tokens
        .slice(at, last + 1)
        .map(({ plain }) => plain)
        .join(' '),
      means: phrase?.means ?? {},
      value: token.value ?? '',
      slugs: name?.slugs ?? [],
      ...(name && { isOtherNumber: name.isOtherNumber }),
    })
    at = last
  }
  return senses
}

/** No phrase reaches into a name, or into an offer: "mug video 3 for $60" names no third video. */
function phraseWithout(names: ReadonlyMap<number, unknown>, keys: readonly string[], at: number) {
  const phrase = phraseAt(keys, at)
  const isCut = phrase?.words.some((_, place) => place > 0 && names.has(at + place))
  const end = at + (phrase?.words.length ?? 1)
  const isOffer =
    /^\d+$/.test(phrase?.words.at(-1) ?? '') &&
    keys[end] === 'for' &&
    /\d/.test(keys[end + 1] ?? '')
  // "A mug video 2 pictures of the lamp" has a comma too few, and no video 2.
  const isCounted =
    phrase?.words.length === 2 &&
    phrase.means.nth !== undefined &&
    /^\d+$/.test(keys[at + 1] ?? '') &&
    (phraseAt(keys, end)?.means.media !== undefined || keys[end] === 'of')
  return isCut || isOffer || isCounted ? phraseAt(keys.slice(at, at + 1), 0) : phrase
}
