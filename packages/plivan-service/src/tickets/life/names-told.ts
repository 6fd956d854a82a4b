import { rewriteMoney } from '@plivan/contract/money.ts'
import { hiddenQuotes } from '../../orders/quotes.ts'
import { isKnown, ownNameAtStart, PEOPLE, SHOP, thingAtStart } from './name-at-start.ts'

/** What somebody calls the thing on a photo, and the words that tell it. */
export interface NameTold {
  name: string
  words: string
}

/** Stands for a price, which ends a name. */
export const PRICE = '¤'
const hidden = (words: string) => PRICE.padEnd(words.length)
/** The same text, as long as before, without its prices and quotes. */
export const readable = (text: string) =>
  rewriteMoney(hiddenQuotes(text), ({ written }) => hidden(written)).replaceAll(
    /(?<![\p{L}\d])(?:\d+[.,]\d{2,3}(?!\d)|\d+ instead of \d+)/gu,
    hidden,
  )

export const IS = "(?:['’]?s| is| are|['’]re)"
const IT = `(?:it|this|that|these|those|they)(?: one)?${IS}`
const NOT_OTHERS = String.raw`(?<!\b(?:my|our|your|${SHOP}(?:['’]s)?|first|last) )`

const IS_WRONG = String.raw`(?:\b(?:the )?name is(?:n['’]?t| not)? (?:right|correct|wrong|missing)[,.;:]? )?`
/** "It's called Luna", but not "our shop is called Fern". Behind them stands a name in any letters. */
const CALLS = new RegExp(
  [
    String.raw`${IS_WRONG}(?:\b(?:${IT}|(?:the|this|these|my|our) (?!${SHOP}\b)\p{L}+(?:${IS}| should be)) )?(?<!\b(?:(?:we|i|me|us|${SHOP})(?:['’](?:s|re|m)| is| are| am)?|so) )\b(?:called|named) `,
    String.raw`\bwrong name[,.!:;]* (?:it )?(?:should|must) be (?:the )?`,
    String.raw`(?<!\blet['’]?s )\b(?:calls?|name|rename) (?:it|this|that|them|these|those)(?: one)?(?: to| as)? (?!an? )`,
    String.raw`${NOT_OTHERS}\b(?:name|title)(?: of (?:(?:the|this|my|our) )?(?!${SHOP}\b)\p{L}+)?(?:(?:${IS}| (?:should|must) (?:be|read)| to)(?: now)?|:) `,
  ].join('|'),
  'giu',
)
/** "Fig & cedar is the name", "Put Alpenhof goat cheese as the name" */
const IS_NAME = new RegExp(
  String.raw`(?<=^|[.!?,\n] *)(?:(?:please |can you |and )*(?:put|use|take) )?([^.,;:!?\n]{2,50}?)(?:${IS}| (?:should|would|must) be| as) (?:the|its|an?) (?:(?:right|correct|real|new|better|nicer) )?(?:name|title)\b(?! (?:of|for) (?:my|our|the) ${SHOP}\b)`,
  'giu',
)
/** "Put the name in, Gianni's Pasta" and "this one is the Bordeaux" tell a name by its capitals. */
const TELLS_OWN = new RegExp(
  [
    String.raw`${IS_WRONG}(?:\b(?:it|this|that|these|those|they)(?: one)?)?(?<!\b(?:i|we|he|she|who|where|${SHOP}|${PEOPLE}))${IS} (?:the|our|my) `,
    String.raw`${NOT_OTHERS}\bname(?: (?:should|must|be|on|in|there|it))*[,:]? `,
    String.raw`(?<!\b(?:my|our|your) )\bbrand(?: name)?(?:${IS}|:)? `,
    String.raw`\bmeet (?:the )?|\bof the (?:day|week|month|season) is (?:the )?`,
  ].join('|'),
  'giu',
)
/** "It's the Wren Vase", but neither "it's French" nor "it's Italian leather" */
const IT_IS = new RegExp(String.raw`${IS_WRONG}\b(?:${IT}|it should be) (?:the |our )?`, 'giu')

/** The last name that somebody gives the thing outright. */
export function calledIn(written: string): NameTold | undefined {
  const text = readable(written)
  const named = (lead: RegExp, read: (rest: string, before: string, at: number) => string) =>
    [...text.matchAll(lead)].flatMap(({ 0: before, index }) => {
      const from = index + before.length
      const name = read(text.slice(from), before, from)
      const end = written.indexOf(name, from) + name.length
      const [mark = ''] = /^[”“»"]/u.exec(written.slice(end)) ?? []
      return name ? { name, words: written.slice(index, end) + mark, index } : []
    })
  const told = [
    ...named(CALLS, (rest, before, at) => {
      const [, quoted] = /^[“„«"]([^“”„«»"]{1,60})[”“»"]/u.exec(written.slice(at)) ?? []
      // A title in quotation marks opens the film.
      if (quoted) return /title/i.test(before) ? '' : quoted
      return anyNameAtStart(rest)
    }),
    ...[...text.matchAll(IS_NAME)].flatMap(({ 0: words, 1: name = '', index }) =>
      anyNameAtStart(name) === name ? { name, words, index } : [],
    ),
    ...named(TELLS_OWN, ownNameOrPrint),
    ...named(IT_IS, (rest) => {
      const name = ownNameOrPrint(rest)
      return name.includes(' ') ? name : ''
    }),
  ]
  return told.toSorted((one, other) => one.index - other.index).at(-1)
}

function anyNameAtStart(text: string) {
  const own = text.replace(/^(?:the|an?|our|my) /, '')
  return ownNameAtStart(own, true) || thingAtStart(own)
}

/** "Wren Vase", and "Foxes print" where a capital begins it */
function ownNameOrPrint(text: string) {
  if (!/^\p{Lu}/u.test(text)) return ''
  const thing = thingAtStart(text)
  return ownNameAtStart(text) || (isKnown(thing) ? thing : '')
}
