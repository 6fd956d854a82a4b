import { isDeepStrictEqual } from 'node:util'
import type { About, Read } from '../pieces.ts'
import { isUnknown, isWord, means, type Sense } from '../senses.ts'

const DAY_NAME =
  /\b(?:mon|tues|wednes|thurs|fri|satur|sun)day\b|\b(?:january|february|march|april|june|july|august|september|october|november|december)\b/g

/**
 * Returns the words as written in the text, but without a leading "a", and with a lower-case first
 * letter unless the second letter is a capital too.
 */
export const written = (from: Sense | undefined, to: Sense | undefined, text: string) =>
  text
    .slice(from?.from, to?.to)
    .replace(/^an? /i, '')
    .replace(/^\p{Lu}(?!\p{Lu})/u, (first) => first.toLowerCase())
    .replaceAll(DAY_NAME, (day) => day.charAt(0).toUpperCase() + day.slice(1))

/**
 * Returns the start of the product list that ends at an index: "mug and candle for $50", "mug &
 * candle bundle $45"
 */
export function listBefore(end: number, senses: readonly Sense[]) {
  const isListed = (sense: Sense) =>
    sense.is === 'product' || means(sense, 'and', 'with', 'the', 'a') || isWord(sense, ',')
  const last = isUnknown(senses[end - 1]) ? end - 1 : end
  const begin = senses.findLastIndex((sense, at) => at < last && !isListed(sense)) + 1
  const products = senses.slice(begin, last).filter(({ is }) => is === 'product')
  // "This mug, called Dawn, $18" names one product twice.
  const isList = products.some(({ slugs }) => !isDeepStrictEqual(slugs, products[0]?.slugs))
  return isList ? senses.findIndex((sense) => sense === products[0]) : undefined
}

export const dealOf = (from: number, to: number, { senses, text }: About): Read => ({
  to,
  says: [{ is: 'offer', offer: { deal: written(senses[from], senses[to - 1], text) } }],
})

/**
 * Returns an offer in the shop's own words. "Only 3 lamps left" also says what the next sentence is
 * about.
 */
export function offerAsWritten(
  from: number,
  to: number,
  { senses, text }: About,
  is: 'deal' | 'left' = 'deal',
): Read {
  const all = senses.slice(from, to)
  return {
    to,
    says: [
      { is: 'offer', offer: { [is]: written(all[0], all.at(-1), text) } },
      ...all
        .filter(({ slugs }) => slugs.length === 1)
        .map(({ slugs }) => ({ is: 'mention' as const, slugs })),
    ],
  }
}
