import { plainWords } from '@plivan/contract/plain-words.ts'
import type { Request } from './quotes.ts'

const LINE = String.raw`(?:words?|text|lines?|caption|headline|title|slogan|writing|letters|sentence)`
/** Quoted words may also name a video to go by, or a product. These say that they are meant for the picture. */
const FOR_PICTURE = new RegExp(
  String.raw`\b(?:${LINE}|says?|saying|write|written|reads?|reading|put|add|(?:open|begin|end|start)(?:s|ing)? with|instead|typo|should be|must be|change|replace|swap|remove|delete|drop)\b`,
)
const FORBIDDEN = /\b(?:don't|do not|dont|never|without|not)(?: \w+){0,4} “/
/** Beside quotes, so few letters ask for nothing else. */
const ALONE_MAX = 12

const ORDINALS = ['first|1st|top|upper', 'second|2nd', 'third|3rd', 'fourth|4th']
const NTH = String.raw`(?:the |a )?(${ORDINALS.join('|')}|last)`
const DROP = '(?:remove|delete|drop|get rid of|without|take (?:off|out|away)|no)'

/** "Change A to B", "B instead of A": the old words, and the new ones. */
const REPLACED = [
  String.raw`\b(?:change|replace|swap|turn|correct) (?:(?:the )?${LINE} )?(?<old>.+?) (?:to|with|by|for|into) “(?<now>\d+)”`,
  String.raw`(?<old>“\d+”) (?:should|must|has to|needs to) (?:be|say|read) “(?<now>\d+)”`,
  String.raw`(?:\b(?:write|put) )?“(?<now>\d+)”,? (?:instead of|rather than|not) (?<old>“\d+”)`,
  String.raw`(?:\b(?:write|put) )?\binstead of (?<old>“\d+”)[^“]*“(?<now>\d+)”`,
].map((pattern) => new RegExp(pattern))
const REMOVED = new RegExp(String.raw`\b${DROP} (?:(?:the )?${LINE} )?(“\d+”)`)
/** "Delete the second one" means a picture. */
const DROPPED = new RegExp(String.raw`\b${DROP} ${NTH} ${LINE}\b`)
const NAMED = new RegExp(
  String.raw`\b${NTH} (?:${LINE}|1)(?: (?:should|must|shall))?(?: (?:say|read|be))?\b`,
)
const COMPLAINED = /“\d+” (?!and\b)\w[^“]*“\d+”/
const ONLY = /\b(?:only|just) (?:keep|leave|use|show)\b|\b(?:keep|leave|use|show) (?:only|just)\b/
const ADDED = /\b(?:add|another|also|below|under it|more)\b/
const WORDS = new RegExp(
  String.raw`\b(?:(?:both |that |it )?(?:should |must )?(?:says?|saying|reads?|write|written|put|be)|(?:there is )?a typo|(?:with )?(?:the )?${LINE})\b`,
)

/** Whether a request with quotes wants to see them. */
export const isForPicture = (said: string) =>
  FOR_PICTURE.test(said.replaceAll(/“\d+”/g, '')) || /(?:\bwith|:) “\d+”/.test(said)

/** Takes the words that shall stand on a video or picture. Changing one line keeps the others. */
export function takeLines(request: Request, before: readonly string[]): string[] | undefined {
  const { said } = request
  const quotes = request.quotes.filter((_, at) => said.includes(`“${at}”`))
  if (quotes.length === 0) {
    const [dropped] = request.take(DROPPED)?.groups ?? []
    return dropped ? before.toSpliced(placeOf(dropped, before), 1) : undefined
  }
  const rest = said.replaceAll(/“\d+”/g, '').trim()
  if (!isForPicture(said) && rest.length >= ALONE_MAX) return undefined
  if (before.length === 0 && FORBIDDEN.test(said)) return undefined
  const lines = changedLines(request, quotes, before) ?? quotes
  for (const pattern of [...REPLACED, REMOVED, NAMED, WORDS]) request.takeAll(pattern)
  request.takeAll(/“\d+”/)
  return lines
}

const placeOf = (ordinal: string, { length }: readonly string[]) =>
  ordinal === 'last' ? length - 1 : ORDINALS.findIndex((all) => all.split('|').includes(ordinal))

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
  if (now && lineOf(old) >= 0) return before.with(lineOf(old), quoted(now))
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
  const [, ordinal] = NAMED.exec(said) ?? []
  const place = ordinal ? placeOf(ordinal, before) : lineOf(newest)
  // A third line stands below two others.
  if (place === before.length) return [...before, newest]
  return place in before ? before.with(place, newest) : undefined
}

const wordsIn = (text: string): string[] => plainWords(text).match(/\p{L}{3,}/gu) ?? []
const sharesWords = (one: string, other: string) =>
  wordsIn(one).some((word) => wordsIn(other).includes(word))
