import { rewriteMoney } from '@plivan/contract/money.ts'
import { hiddenQuotes } from '../../orders/quotes.ts'
import { isKnown, ownNameAtStart, SHOP, thingAtStart } from './name-at-start.ts'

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
const NAME = String.raw`(?<!\b(?:my|our|your|${SHOP}(?:['’]s)?|first|last) )\b(?:name|title)(?: of (?:(?:the|this|my|our) )?(?!${SHOP}\b)\p{L}+)?`
const WRONG = String.raw`\b(?:wrong name|(?:the )?name is(?:(?:n['’]?t| not) (?:right|correct)| wrong| missing))[,.!:;]* `

/** "It's called Luna", but not "our shop is called Fern". Behind them stands a name in any letters. */
const CALLS = new RegExp(
  [
    String.raw`(?:${WRONG})?(?:\b(?:${IT}|(?:the|this|these|my|our) (?!${SHOP}\b)\p{L}+(?:${IS}| should be)) )?(?<!\b(?:(?:we|i|me|us|${SHOP})(?:['’](?:s|re|m)| is| are| am)?|so) )\b(?:called|named) `,
    String.raw`${WRONG}(?:it(?:${IS}| (?:should|must) be)|(?:should|must) be) (?:the )?`,
    String.raw`(?<!\blet['’]?s )\b(?:calls?|name|rename) (?:it|this|that|them|these|those)(?: one)?(?: to| as)? (?!an? )`,
    String.raw`${NAME}(?: to(?: now)?|:) `,
  ].join('|'),
  'giu',
)
/** "The name is Luna", but not "the name is hard to read" */
const NAME_IS = new RegExp(`${NAME}(?:${IS}| (?:should|must) (?:be|read))(?: now)? `, 'giu')
/** "Fig & cedar is the name", "Put Alpenhof goat cheese as the name" */
const IS_NAME = new RegExp(
  String.raw`(?<=^|[.!?,\n] *)(?:(?:please |can you |and )*(?:put|use|take) )?([^.,;:!?\n]{2,50}?)(?:${IS}| (?:should|would|must) be| as) (?:the|its|an?) (?:(?:right|correct|real|new|better|nicer) )?(?:name|title)\b(?! (?:of|for) (?:my|our|the) ${SHOP}\b)`,
  'giu',
)

/** The last name that somebody gives the thing outright. */
export function calledIn(written: string): NameTold | undefined {
  const text = readable(written)
  const behind = (lead: RegExp, read: (rest: string) => string) =>
    [...text.matchAll(lead)].flatMap(({ 0: before, index }) => {
      const from = index + before.length
      const [, quoted] = /^[“„«"]([^“”„«»"]{1,60})[”“»"]/u.exec(written.slice(from)) ?? []
      // A title in quotation marks opens the film.
      const name = quoted ? !/title/i.test(before) && quoted : read(text.slice(from))
      if (!name) return []
      const end = written.indexOf(name, from) + name.length
      return { name, words: written.slice(index, quoted ? end + 1 : end), index }
    })
  const told = [
    ...behind(CALLS, nameAtStart),
    ...behind(NAME_IS, (rest) => {
      const name = nameAtStart(rest)
      return /^\p{Lu}/u.test(name) || isKnown(name) ? name : ''
    }),
    ...[...text.matchAll(IS_NAME)].flatMap(({ 0: words, 1: name = '', index }) =>
      nameAtStart(name) === name ? { name, words, index } : [],
    ),
  ]
  return told.toSorted((one, other) => one.index - other.index).at(-1)
}

function nameAtStart(text: string) {
  const own = text.replace(/^(?:the|an?|our|my) /, '')
  return ownNameAtStart(own, true) || thingAtStart(own)
}
