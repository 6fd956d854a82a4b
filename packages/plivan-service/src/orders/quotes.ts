import { escaped } from '@plivan/contract/word-patterns.ts'
import { tokensWithQuotes } from '../words/asked-words.ts'
import { textSays } from '../words/sayings.ts'
import { tokensOf } from '../words/tokens.ts'

/** All words that are meant to appear on a picture, with or without quotation marks. */
const quotesOf = (text: string) => tokensWithQuotes(text).filter(({ is }) => is === 'quote')

export const quotesIn = (text: string) => quotesOf(text).flatMap(({ value }) => value || [])

/** Whether a text may ask for words on a picture without putting them in quotation marks. */
export const mayQuote = (text: string) =>
  quotesOf(text).length > 0 && !tokensOf(text).some(({ is }) => is === 'quote')

export const QUOTE_YOUR_WORDS = 'Put quotation marks around the words that you want to see in it.'

/**
 * A hint for a request that wants words on a picture but does not say clearly which ones. Otherwise
 * empty.
 */
export const howToQuote = (text: string) =>
  textSays('wantsWords', text) && quotesIn(text).length === 0 ? QUOTE_YOUR_WORDS : ''

/** Replaces the words for the picture with “”, because they are not instructions. */
export const withoutQuotes = (text: string) =>
  quotesOf(text).reduceRight(
    (rest, { from, to }) => `${rest.slice(0, from)}“”${rest.slice(to)}`,
    text,
  )

/** Replaces the shop's name with "us", except in words for a picture and in names of products. */
export function withoutHouse(text: string, house: string, products: readonly { name: string }[]) {
  if (!house || !text.includes(house)) return text
  const longer = products.flatMap(({ name }) => (name.length > house.length ? escaped(name) : []))
  const own = String.raw`(?<![\p{L}\d])(${escaped(house)})(?:['’]s)?(?![\p{L}\d])`
  const quotes = quotesOf(text)
  return text.replace(
    new RegExp([...longer, own].join('|'), 'giu'),
    (found: string, shop: string | undefined, at: number) =>
      shop !== house || quotes.some(({ from, to }) => from <= at && at < to) ? found : 'us',
  )
}
