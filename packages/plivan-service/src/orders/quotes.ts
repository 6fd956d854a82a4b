import { escaped } from '@plivan/contract/word-patterns.ts'
import { wordsOf } from '../words/asked-words.ts'
import { textSays } from '../words/sayings.ts'
import { tokensOf } from '../words/tokens.ts'

/** All that shall stand on a picture, with or without quotation marks around it. */
const quotesOf = (text: string) => wordsOf(text).filter(({ is }) => is === 'quote')

export const quotesIn = (text: string) => quotesOf(text).flatMap(({ value }) => value || [])

/** Whether words without quotation marks may be meant to stand there. */
export const mayQuote = (text: string) =>
  quotesOf(text).length > 0 && !tokensOf(text).some(({ is }) => is === 'quote')

export const QUOTE_YOUR_WORDS = 'Put quotation marks around the words that you want to see in it.'

/** Said where small letters do not tell which words shall stand on a picture. */
export const howToQuote = (text: string) =>
  textSays('wantsWords', text) && quotesIn(text).length === 0 ? QUOTE_YOUR_WORDS : ''

/** What a request says itself. Words in quotation marks stand on the picture, and speak for themselves. */
export const withoutQuotes = (text: string) =>
  quotesOf(text).reduceRight(
    (rest, { from, to }) => `${rest.slice(0, from)}“”${rest.slice(to)}`,
    text,
  )

/** The same text with "us" for the shop, but for words on a picture and names of products. */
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
