import { NOT_LISTED, type Product } from '../orders/product-callings.ts'
import { tokensWithQuotes } from './asked-words.ts'
import { type Kind, keyOf, type Meanings, phraseAt } from './lexicon.ts'
import { productNamesIn } from './names.ts'
import { nearWord } from './near-words.ts'
import type { Token } from './tokens.ts'

/** A phrase of a text with all its possible meanings */
export interface Sense {
  is: Token['is'] | 'product'
  /** Its position in the text */
  from: number
  to: number
  plain: string
  means: Meanings
  /** The value of a number, a quote or a sum of money */
  value: string
  /**
   * The products that the phrase may name. If there are several, it is unclear which one is meant.
   */
  slugs: readonly string[]
  isOtherNumber?: boolean
}

export const means = (sense: Sense | undefined, ...kinds: Kind[]) =>
  kinds.some((kind) => sense?.means[kind] !== undefined)

/** Whether a phrase is one of the given ones, which are in lower case with straight apostrophes. */
export const isWord = (sense: Sense | undefined, ...words: string[]) =>
  sense !== undefined && words.includes(sense.plain)

/** Whether a word is missing from the lexicon, like the name of a thing. */
export const isUnknown = (sense?: Sense) =>
  sense?.is === 'word' && Object.keys(sense.means).length === 0

/** Marks that end a sentence, and marks that only divide it */
const ENDS = /^(?:[.!?;…]|\n\s*|\p{Emoji_Presentation})$/u
const PAUSES = /^(?:[,:()–—-]|→)$/
export const isStop = (sense?: Sense) => !sense || (sense.is === 'mark' && ENDS.test(sense.plain))
export const isPause = (sense?: Sense) =>
  isStop(sense) || (sense?.is === 'mark' && PAUSES.test(sense.plain))

const PARTS: readonly Kind[] = ['media', 'text', 'sound', 'whole', 'price']
const STATES: readonly Kind[] = ['bit', 'turn', 'praise', 'bad', 'tone', 'pace', 'near', 'long']

/** "The video's perfect" means "the video is perfect", but "the video's music" is a possessive. */
const withIsApart = (tokens: readonly Token[]): Token[] =>
  tokens.flatMap((token, at) => {
    const { to, plain } = token
    const noun = plain.replace(/'s$/, '')
    const isKnown = (words: readonly string[], kinds: readonly Kind[]) =>
      kinds.some((kind) => phraseAt(words, 0)?.means[kind] !== undefined)
    const isState = isKnown(tokens.slice(at + 1, at + 5).map(keyOf), STATES)
    if (noun === plain || !isKnown([noun], PARTS) || !isState) return token
    const is = { is: 'word' as const, from: to - 2, to, plain: 'is' }
    return [{ ...token, to: to - 2, plain: noun }, is]
  })

/**
 * Returns the possible meanings of all words in a text. Names are read before phrases, since they
 * may contain any words.
 */
export function sensesIn(
  text: string,
  products: readonly Product[],
  options: { isWholeOnly?: boolean } = {},
): Sense[] {
  const tokens = withIsApart(tokensWithQuotes(text))
  const names = new Map(productNamesIn(tokens, products, options).map((name) => [name.from, name]))
  const keys = tokens.map((token) => (token.is === 'word' ? nearWord(token.plain) : keyOf(token)))
  const senses: Sense[] = []
  let labels = 0
  for (let at = 0; at < tokens.length; at += 1) {
    const token = tokens[at]
    if (!token) break
    if (isLabel(tokens, at, labels)) {
      labels += 1
      // "1: darker" is about the first result, but "1: a video" is an item of a list.
      const isThing =
        tokens[at + 2]?.is === 'number' || phraseAt(keys, at + 2)?.means.a !== undefined
      if (tokens[at + 1]?.plain === ':' && !isThing)
        senses.push({
          ...token,
          is: 'word',
          means: { nth: token.value ?? '' },
          value: '',
          slugs: [],
        })
      at += 1
      continue
    }
    const name = names.get(at)
    const phrase = name ? undefined : phraseWithout(names, keys, at)
    const last = name?.to ?? at + Math.max(1, phrase?.words.length ?? 1) - 1
    const to = tokens[last]?.to ?? token.to
    senses.push({
      is: name ? 'product' : token.is,
      from: token.from,
      to,
      plain: tokens
        .slice(at, last + 1)
        .map(({ plain }) => plain)
        .join(' '),
      means: phrase?.means ?? {},
      value: token.value ?? '',
      slugs: name?.slugs.filter((slug) => slug !== NOT_LISTED) ?? [],
      ...(name && { isOtherNumber: name.isOtherNumber }),
    })
    at = last
  }
  return senses
}

/** "1." and "2)" begin the items of a list. After the first, others may follow on the same line. */
function isLabel(tokens: readonly Token[], at: number, labels: number) {
  const [last, token, next] = [tokens[at - 1], tokens[at], tokens[at + 1]]
  const isStart = !last || last.plain.startsWith('\n')
  return (
    token?.is === 'number' &&
    /^[.):]$/.test(next?.plain ?? '') &&
    next?.from === token.to &&
    (isStart || (labels > 0 && token.value === `${labels + 1}`))
  )
}

/**
 * A phrase never extends into a name or an offer: "mug video 3 for $60" does not name a third
 * video.
 */
function phraseWithout(names: ReadonlyMap<number, unknown>, keys: readonly string[], at: number) {
  const phrase = phraseAt(keys, at)
  const isCut = phrase?.words.some((_, place) => place > 0 && names.has(at + place))
  const end = at + (phrase?.words.length ?? 1)
  const isOffer =
    keys[at] !== 'number' &&
    /^\d+$/.test(phrase?.words.at(-1) ?? '') &&
    keys[end] === 'for' &&
    /\d/.test(keys[end + 1] ?? '')
  // "A mug video 2 pictures of the lamp" lacks a comma and does not mean "video 2".
  const isCounted =
    phrase?.words.length === 2 &&
    phrase.means.nth !== undefined &&
    /^\d+$/.test(keys[at + 1] ?? '') &&
    (phraseAt(keys, end)?.means.media !== undefined || keys[end] === 'of')
  return isCut || isOffer || isCounted ? phraseAt(keys.slice(at, at + 1), 0) : phrase
}
