import { sumsIn } from '@plivan/contract/money.ts'
import { escaped } from '@plivan/contract/word-patterns.ts'
import { GOES_ON, withAskedMarked } from './asked-words.ts'

/** What stands in quotation marks. An apostrophe is none. */
const QUOTED =
  /[“„«"]([^“”„«»"]{1,200})[”“»"]|(?:^|[\s(:])['‘]([^\n]{1,200}?)['’](?=$|[\s.,;:!?)])/gu

export const quotesIn = (text: string) =>
  [...withMarks(text).matchAll(QUOTED)]
    .map(([, one, other]) => (one ?? other ?? '').trim())
    .filter(Boolean)

/** These come before words that shall stand on a picture. */
const SAYING = [
  '[Ss]ay(?:s|ing)?',
  '(?:it|that|which) reads',
  '(?:should|must) read',
  '[Ee]nd(?:s|ing)?(?: it)? with',
  // "Change the text to German" wants another language.
  String.raw`(?:[Ww]ords|[Tt]ext|[Hh]eadline|[Ss]logan|[Cc]aption|[Tt]itle)(?: (?:should be|is|to(?= [^\s,]+ (?!(?:please|pls)\b)\p{L})))?`,
].join('|')
/** "The words Slow Sunday on it" tells where they stand. "Put a ring on it" and "Your name on it" are said whole. */
const ON_IT = String.raw`(?<!\b(?:ring|name|[Ss]leep|[Cc]ount|[Bb]et)) (?:on|over) (?:it|them|(?:an?|the|my) (?:picture|photo|image|video|film|clip|post)s?)\b(?<=\b(?:[Ww]ords|[Tt]ext|[Hh]eadline|[Ss]logan|[Cc]aption|[Tt]itle):? \p{Lu}[^\n]*)`
/** "It should say Why wait?", but not "Can it say Free parking?" */
const ITS_QUESTION = String.raw`(?<!\b(?:[Cc]an|[Cc]ould|[Ww]ill|[Ww]ould)\b[^.!?\n]*)\?`
/** In "Change the text Lights off to Lights on" nobody knows where the new words begin. */
const FROM_TO = String.raw`(?<=\b[Cc]hange (?:the |my |our )?\p{L}+ )[^.!?\n]+ to \p{Lu}`
const UNMARKED = new RegExp(
  String.raw`(?<=\b(?:${SAYING}):? )(?!I\b|${FROM_TO})\p{Lu}[^\n;“”„«»"]*?(?:!|${ITS_QUESTION})?(?=${GOES_ON}|${ON_IT}|[.!?](?:\s|$)|\s*(?:[;\n]|$))`,
  'u',
)

/** "CHF 39" and "CHF 39, not CHF 49", but not "CHF 20 off today" */
function beginsWithPrice(text: string) {
  const [sum] = sumsIn(text)
  return sum?.at === 0 && !/^ (?!(?:not|instead)\b)\p{L}/u.test(text.slice(sum.written.length))
}

/**
 * "It should say Your first bike" needs no quotation marks, since a capital begins the words. "It should say
 * CHF 39" names a price, as "$39" does.
 */
function withMarks(text: string) {
  if (text.search(QUOTED) >= 0) return text
  const marked = text.replace(UNMARKED, (words, at: number) =>
    beginsWithPrice(text.slice(at)) ? words : `“${words}”`,
  )
  return marked === text ? withAskedMarked(text) : marked
}

/** Whether words without quotation marks may be meant to stand there. */
export const mayQuote = (text: string) => withMarks(text) !== text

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

/** What a request says itself. Words in quotation marks stand on the picture, and speak for themselves. */
export const withoutQuotes = (text: string) => withMarks(text).replace(QUOTED, ' “”')

/** The same text with "us" for the shop, but for words on a picture and names of products. */
export function withoutHouse(text: string, house: string, products: readonly { name: string }[]) {
  const names = products.map(({ name }) => name)
  if (!house || !text.includes(house)) return text
  const longer = names.filter(({ length }) => length > house.length)
  const kept = [QUOTED.source, ...longer.map(escaped)].join('|')
  const own = String.raw`(?<![\p{L}\d])(${escaped(house)})(?:['’]s)?(?![\p{L}\d])`
  const withUs = (words: string, shown: string) =>
    words.replace(new RegExp(`${kept}|${shown}`, 'giu'), (found, _one, _other, shop) =>
      shop === house ? 'us' : found,
    )
  // "End with Olea’s logo" asks for no words.
  const beforeLogo = String.raw`${own}(?= (?:logo|name|website|address)\b)`
  return withUs(withMarks(withUs(text, beforeLogo)), own)
}

/** The same text, as long as before, with nothing to read in its quotes. */
export const hiddenQuotes = (text: string) =>
  text.replace(QUOTED, (quote) => '“'.repeat(quote.length))
