import { escaped } from '@plivan/contract/word-patterns.ts'
import { wordsOf } from '../words/asked-words.ts'
import { type Token, tokensOf } from '../words/tokens.ts'

/** All that shall stand on a picture, with or without quotation marks around it. */
const quotesOf = (text: string) => wordsOf(text).filter(({ is }) => is === 'quote')

export const quotesIn = (text: string) => quotesOf(text).flatMap(({ value }) => value || [])

/** Whether words without quotation marks may be meant to stand there. */
export const mayQuote = (text: string) =>
  quotesOf(text).length > 0 && !tokensOf(text).some(({ is }) => is === 'quote')

/** Nobody here puts "Order by Friday" on a finished film unless it is quoted. */
const ASKS_FOR_WORDS =
  /\b(?:say(?:s|ing)?|write|written|words|lines?|text|headline|slogan|caption|order (?:by|before)|ends (?:on|today|tomorrow|this)|(?<!\bwait )(?:until|till)(?! (?:the end|it)\b)|\d+ for \p{Sc}\d+)\b/iu

export const QUOTE_YOUR_WORDS = 'Words that shall stand in it belong in quotation marks.'

/** Said where small letters do not tell which words shall stand on a picture. */
export const howToQuote = (text: string) =>
  ASKS_FOR_WORDS.test(text) && quotesIn(text).length === 0 ? QUOTE_YOUR_WORDS : ''

const NEXT_CHANGE = new RegExp(
  [
    String.raw`(?<=[”"].*)(?:,|;| and| but| please| change| replace)* (?=[“„"][^“”„"]+[”“"] (?:to|with|by|into|→|[-=]>) [“„"])`,
    String.raw`(?<=[”"].*)(?:,|;|\.| and| then)+ (?=(?:add|remove|delete) [^“”„"]*[“„"])`,
  ].join('|'),
  'siu',
)

/** "Change “A” to “B”, “C” to “D” and add “E”" asks for one thing after the other. */
export const changesApart = (note: string) =>
  note
    .split(NEXT_CHANGE)
    .map((part, at) => (at > 0 && /^[“„"]/.test(part) ? `Change ${part}` : part))

const withQuotesAs = (text: string, shown: (quote: Token) => string) =>
  quotesOf(text).reduceRight(
    (rest, quote) => rest.slice(0, quote.from) + shown(quote) + rest.slice(quote.to),
    text,
  )

/** What a request says itself. Words in quotation marks stand on the picture, and speak for themselves. */
export const withoutQuotes = (text: string) => withQuotesAs(text, () => '“”')

/** The same text, as long as before, with nothing to read in its quotes. */
export const hiddenQuotes = (text: string) =>
  withQuotesAs(text, ({ from, to }) => '“'.repeat(to - from))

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
