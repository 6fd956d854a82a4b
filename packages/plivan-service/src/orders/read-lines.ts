import { sumsIn } from '@plivan/contract/money.ts'
import { plainWords } from '@plivan/contract/plain-words.ts'
import { ORDINAL, placeOf } from '../reading/ordinals.ts'
import type { Request } from './quotes.ts'
import { WITHOUT } from './without.ts'

export const LINE = String.raw`(?:words?|text|lines?|caption|headline|title|slogan|writing|letters|sentence)`
/** These say that quoted words are meant for the picture. */
const FOR_PICTURE = new RegExp(
  String.raw`\b(?:${LINE}|says?|saying|write|written|reads?|reading|put|add|(?:open|begin|end|start)(?:s|ing)? with|instead|typo|should be|must be|change|replace|swap|remove|delete|drop)\b`,
)
const FORBIDDEN = /\b(?:don't|do not|dont|never|without|not)(?: \w+){0,4} “/
/** Quoted words may also name a video to go by, or a product. */
const REFERS =
  /\b(?:called|named|like|follows?|as|about|of|for|from)(?: (?:the|my|our|an?|this|that))?(?: \w+){0,2} “/

const NTH = String.raw`(?:the |a )?(${ORDINAL}|top|upper)`

/** "Change A to B", "B instead of A": the old words, and the new ones. */
const REPLACED = [
  String.raw`\b(?:change|replace|swap|turn|correct) (?:(?:the )?${LINE} )?(?<old>.+?) (?:to|with|by|for|into) “(?<now>\d+)”`,
  String.raw`(?<old>“\d+”) ?(?:(?:should|must|has to|needs to) (?:be|say|read)|to|→|[-=]>) ?“(?<now>\d+)”`,
  String.raw`(?:\b(?:write|put) )?“(?<now>\d+)”,? (?:instead of|rather than|not) (?<old>“\d+”)`,
].map((pattern) => new RegExp(pattern))
const REMOVED = new RegExp(String.raw`\b${WITHOUT} (?:(?:the )?${LINE} )?(“\d+”)`)
/** "Delete the second one" means a picture. */
const DROPPED = new RegExp(String.raw`\b${WITHOUT} ${NTH} ${LINE}\b`)
const NAMED = new RegExp(
  String.raw`\b${NTH} (?:${LINE}|1)(?: (?:should|must|shall))?(?: (?:say|read|be))?\b`,
)
const OPENING = /\b(?:open|begin|start)(?:s|ing)? with\b/
const ONE_LINE = /\b(?:text|line|caption|headline|title|slogan|sentence)\b/
const COMPLAINED = /“\d+” (?!and\b)\w[^“]*“\d+”/
const ONLY =
  /\b(?:only|just) (?:keep|leave|use|show)\b|\b(?:keep|leave|use|show) (?:only|just)\b|\b(?:only|just) “/
const ADDED = /\b(?:add|another|also|below|under it|more)\b/
const WORDS = new RegExp(
  String.raw`\b(?:(?:both |that |it )?(?:should |must )?(?:says?|saying|reads?|write|written|put|be)|(?:there is )?a typo|(?:with )?(?:the |\d )?${LINE})\b`,
)

/** Whether a request with quotes wants to see them. */
export const isForPicture = (said: string) =>
  FOR_PICTURE.test(said) || /(?:\bwith|:) “\d+”/.test(said)

const LAST_WORDS = new RegExp(
  [
    String.raw`\b(?:end(?:s|ing)?|finish(?:es)?|close[sd]?)(?: it)? with (?:the )?(?:${LINE} )?“(\d+)”`,
    String.raw`\b(?:at )?the end (?:(?:should|must) )?(?:says?|reads?|be) (?:the )?(?:${LINE} )?“(\d+)”`,
    String.raw`\blast words (?:(?:should|must) )?(?:are|say|read|be) “(\d+)”`,
    String.raw`(?:\bwrite (?:(?:the )?${LINE} )?)?“(\d+)” at the (?:very )?end\b`,
  ].join('|'),
)

/** "End with “Order by Friday”" leaves everything before that as it is. */
export function takeEnding(request: Request) {
  const at = request.take(LAST_WORDS)?.groups.find(Boolean)
  return at && request.quotes[Number(at)]
}

/** Takes the words that shall stand on a video or picture. Changing one line keeps the others. */
export function takeLines(request: Request, before: readonly string[]): string[] | undefined {
  const { said } = request
  // Some may have named a product.
  const present = request.takeAll(/“(\d+)”/)
  for (const taken of present) request.putBack(taken)
  const quotes = present.flatMap(({ groups: [at] }) => request.quotes[Number(at)] ?? [])
  if (quotes.length === 0) {
    const [dropped] = request.take(DROPPED)?.groups ?? []
    return dropped ? before.toSpliced(lineAt(dropped, before), 1) : undefined
  }
  if (REFERS.test(said) && !isForPicture(said)) return undefined
  if (before.length === 0 && FORBIDDEN.test(said)) return undefined
  const lines = changedLines(request, quotes, before) ?? quotes
  for (const pattern of [...REPLACED, REMOVED, OPENING, NAMED, WORDS]) request.takeAll(pattern)
  return lines
}

const lineAt = (ordinal: string, { length }: readonly string[]) =>
  ordinal === 'last' ? length - 1 : Math.max(0, placeOf(ordinal))

function changedLines(
  { quotes: all, said }: Request,
  quotes: readonly string[],
  before: readonly string[],
) {
  if (before.length === 0 || ONLY.test(said)) return undefined
  const quoted = (words = '') => all[Number(/“?(\d+)”?$/.exec(words)?.[1] ?? -1)] ?? words
  const lineOf = (words: string) => {
    const same = before.findIndex((line) => plainWords(line) === plainWords(quoted(words)))
    // A corrected line still shares most of its words with the old one.
    return same < 0 ? before.findIndex((line) => sharesWords(line, quoted(words))) : same
  }
  const { old = '', now } = REPLACED.map((each) => each.exec(said)?.groups).find(Boolean) ?? {}
  if (now && lineOf(old) >= 0) {
    const line = before[lineOf(old)] ?? ''
    // "Replace “tea” with “coffee”" keeps the rest of the line.
    const from = old.startsWith('“') ? line.toLowerCase().indexOf(quoted(old).toLowerCase()) : -1
    const rest = from < 0 ? '' : line.slice(from + quoted(old).length)
    const words = from < 0 ? quoted(now) : line.slice(0, from) + quoted(now) + rest
    return before.with(lineOf(old), words.charAt(0).toUpperCase() + words.slice(1))
  }
  if (now && !old.startsWith('“') && !NAMED.test(old)) return undefined
  const [, removed] = REMOVED.exec(said) ?? []
  if (removed) return before.filter((_, at) => at !== lineOf(removed))
  const [newest = '', another] = quotes
  if (another !== undefined) {
    // "“A” sounds odd, write “B”", but not "“A” and “B”"
    const place = COMPLAINED.test(said) ? before.indexOf(newest) : -1
    return place >= 0 ? before.with(place, another) : undefined
  }
  if (ADDED.test(said)) return [...before, newest]
  const ordinal = OPENING.test(said) ? 'first' : NAMED.exec(said)?.[1]
  const place = ordinal ? lineAt(ordinal, before) : lineOf(newest)
  // A third line stands below two others.
  if (place === before.length) return [...before, newest]
  // "Make “B” the first line"
  const others = before.filter((line) => line !== newest)
  if (ordinal && others.length < before.length) return others.toSpliced(place, 0, newest)
  if (place in before) return before.with(place, newest)
  // "Make the text say “B”" means what stands there first, and never the price.
  const headline = before.findIndex((line) => !hasSum(line))
  if (headline >= 0 && ONE_LINE.test(said)) return before.with(headline, newest)
  const prices = hasSum(newest) ? [] : before.filter(hasSum)
  return prices.length > 0 ? [newest, ...prices] : undefined
}

const hasSum = (line: string) => sumsIn(line).length > 0

const wordsIn = (text: string): string[] => plainWords(text).match(/\p{L}{3,}/gu) ?? []
const sharesWords = (one: string, other: string) =>
  wordsIn(one).some((word) => wordsIn(other).includes(word))
