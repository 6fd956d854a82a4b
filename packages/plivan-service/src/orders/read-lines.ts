import { isSameMoney, sumsIn } from '@plivan/contract/money.ts'
import { plainWords } from '@plivan/contract/plain-words.ts'
import { ORDINAL, placeOf } from '../reading/ordinals.ts'
import { MEDIA } from './job-marks.ts'
import { USUAL_CALL, type Wishes } from './order.ts'
import { changesApart, type Request } from './quotes.ts'
import { WITHOUT } from './without.ts'

export const LINE = String.raw`(?:words?|text|lines?|caption|headline|title|slogan|writing|letters|sentence)`
/** These say that quoted words are meant for the picture. */
const FOR_PICTURE = new RegExp(
  String.raw`\b(?:${LINE}|says?|saying|write|written|reads?|reading|put|add|mention|include|(?:open|begin|end|start)(?:s|ing)? with|instead|typo|should be|must be|change|replace|swap|remove|delete|drop)\b`,
)
/** "Without music but with “Only today”" and "without people that says “Hot”" forbid no words. */
const FORBIDDEN = /\b(?:don't|do not|dont|never|without|not)(?: (?!(?:and|but|that)\b)\w+){0,4} “/
/** Quoted words may also name a video to go by, or a product. */
const REFERS =
  /\b(?:called|named|like|follows?|as|about|of|for|from)(?: (?:the|my|our|an?|this|that))?(?: \w+){0,2} “/
/** "A video of the mug “Good morning”", where the mug is taken */
export const BEHIND_THING = /\bof the {2}it {2}“/

const NTH = String.raw`(?:the |a )?(${ORDINAL}|top|upper)`

/** Stands between refused words and those that come in their place: "Remove “A” and write “B”". */
const RATHER = String.raw`(?:[,.;]? (?:and|but|then|please|rather|instead|i|we|it|(?:in|on) it|any more|want|prefer|should|must|be|write|put|use|say|with|(?:replace|swap|change) (?:it|that|this) (?:with|by|to|for)))+`

/** "Change A to B", "B instead of A": the old words, and the new ones. */
const REPLACED = [
  String.raw`\b(?:${WITHOUT}|(?:never|not|don't|dont)(?: (?:write|say|print|like))?) (?:(?:the )?${LINE} )?(?<old>“\d+”)(?!,? and “)${RATHER} “(?<now>\d+)”`,
  String.raw`\b(?:change|replace|swap|turn|correct) (?:(?:the )?${LINE} )?(?<old>.+?) (?:to|with|by|for|into) “(?<now>\d+)”`,
  String.raw`(?<old>“\d+”)(?:,?(?: but)? it)? ?(?:(?:should|must|has to|needs to) (?:be|say|read)|to|→|[-=]>) ?“(?<now>\d+)”`,
  String.raw`(?:\b(?:write|put) )?“(?<now>\d+)”,? (?:instead of|in place of|rather than|not) (?<old>“\d+”)`,
  String.raw`\b(?:instead of|in place of|rather than) (?<old>“\d+”)[^“.;!?]* “(?<now>\d+)”`,
  String.raw`\bnot (?<old>“\d+”),?(?: but)? “(?<now>\d+)”`,
].map((pattern) => new RegExp(pattern))
const REMOVED = new RegExp(
  String.raw`\b(?:${WITHOUT}|(?:never|not|don't|dont) (?:write|say|print)) (?:(?:the )?${LINE} )?(?<old>“\d+”)(?:(?:, “\d+”)*,? (?:and|or|nor) “\d+”(?! (?:is|should|must|can|stays?)\b))?`,
)
/** "Remove “A” and “B”", but not "Remove “A” and “B” should stay" */
const removedIn = (said: string) => REMOVED.exec(said)?.[0].match(/“\d+”/g) ?? []
const CHANGED = [...REPLACED, REMOVED]
/** The old words and the new ones, by the first of these patterns that fits. */
const changeIn = (said: string, patterns: readonly RegExp[]) =>
  patterns.map((each) => each.exec(said)?.groups).find(Boolean) ?? {}

/** The quote that “0”, or its number alone, stands for. */
const quotedIn = ({ quotes }: Request, words = '') =>
  quotes[Number(/^(?:.*“)?(\d+)”?$/.exec(words)?.[1] ?? -1)]
/** "Delete the second one" means a picture. */
const DROPPED = new RegExp(String.raw`\b${WITHOUT} ${NTH} ${LINE}\b`)
const NAMED = new RegExp(
  String.raw`\b${NTH} (?:${LINE}|1)(?: (?:should|must|shall))?(?: (?:say|read|be))?\b`,
)
const OPENING =
  /\b(?:open|begin|start)(?:s|ing)? with\b|(?<=“\d+” (?:on it )?)at the (?:very )?(?:start|beginning)\b/
const ONE_LINE = /\b(?:text|line|caption|headline|title|slogan|sentence)\b/
/** "Change the headline to “A”" names a place, and no words that stand there. */
const PLACE = new RegExp(String.raw`^(?:(?:the|my|our|its|this|that) )?${LINE}$`)
/** "Change the headline of the mug video to “A”" and "the mug headline" name the same place. */
const ITS_PLACE = new RegExp(
  String.raw`^(?:(?:of|on|in|for) (?:the|my|our|it|this|that)\b[^“]*|(?!all\b)(?:[^\s“]+ ){1,4}${LINE})$`,
)
/** "“A” sounds odd, write “B”", but not "“A” and “B”", "“A” then “B”" or "“A” is good, add “B”" */
const COMPLAINED =
  /(?<old>“\d+”) (?!(?:and|with)\b)(?:(?!\b(?:add|also|another|above|below|under|more|then)\b|\b(?:top|bottom),?(?: and)? “)[^“])+“(?<now>\d+)”/
const ONLY =
  /\b(?:only|just) (?:keep|leave|use|show)\b|\b(?:keep|leave|use|show) (?:only|just)\b|\b(?:only|just) “/
/** "One more line “A”", but not "One more video that says “A”" and "More of the product, and it should say “A”" */
const ADDED = new RegExp(
  String.raw`\b(?:add|also|below|under it|(?:another|more)(?! (?:with “|(?:\w+ )?${MEDIA.source}|(?!(?:\w+ )?${LINE}\b)[^“]*\b(?:it|and)(?: (?:should|must))? says? “)))\b|\b(?:too|as well)\W*$`,
)
/** "Write “A” on it" leaves what is there. "Write “A” on it instead" and "Wrong words, write “A” on it" do not. */
const WRITTEN_ON = new RegExp(
  String.raw`(?<!\b(?:only|just|${LINE})\b.*)\b(?:write|put) “\d+” on (?:it|the (?:video|film|picture))\b(?!.* instead\b)`,
)
/** Whether quoted words leave those that stand there already. */
export const addsLine = (said: string) => ADDED.test(said) || WRITTEN_ON.test(said)
const WORDS = new RegExp(
  String.raw`\b(?:(?:both |that |it )?(?:should |must )?(?:says?|saying|reads?|write|written|put|be)|(?:there is )?a typo|(?:with )?(?:the |\d )?${LINE}|(?<=“\d+” )under(?:neath)?|under it(?= “))\b`,
)

/** Whether a request with quotes wants to see them. */
export const isForPicture = (said: string) =>
  FOR_PICTURE.test(said) || REMOVED.test(said) || /(?:\bwith|:) “\d+”/.test(said)

const LAST_WORDS = new RegExp(
  [
    String.raw`\b(?:end(?:s|ing)?|finish(?:es)?|close[sd]?)(?: (?:it|the (?:[^ “]+ )?(?:video|film|picture)))? with (?:the )?(?:${LINE} )?“(\d+)”`,
    String.raw`\b(?:at )?the end (?:it )?(?:(?:should|must) )?(?:says?|reads?|be) (?:the )?(?:${LINE} )?“(\d+)”`,
    String.raw`\bending (?:to|into|with) “(\d+)”`,
    String.raw`\blast words:? (?:(?:should|must) )?(?:(?:are|say|read|be) )?“(\d+)”`,
    String.raw`(?:\bwrite (?:(?:the )?${LINE} )?)?“(\d+)” at the (?:very )?end\b`,
  ].join('|'),
)

/** "End with “Order by Friday”" leaves everything before that as it is. */
export function takeEnding(request: Request) {
  return quotedIn(request, request.take(LAST_WORDS)?.groups.find(Boolean))
}

const LAST_LINE = new RegExp(
  String.raw`\b(?:${WITHOUT} the last ${LINE}\b|last ${LINE}(?: (?:should|must|shall))?(?: (?:say|read|be|to))? “(\d+)”)`,
)

/** What stands at the end of a film, each under the wish that changes it. */
const AT_END = ['ending', 'name', 'price', 'shop'] as const
export type EndWords = Pick<Wishes, (typeof AT_END)[number]>

/** Takes a change of words at the end of a film: “Change “Find it in the shop” to “Book a place””. */
export function takeEndWords(
  request: Request,
  {
    ending = USUAL_CALL,
    lines = [],
    ...others
  }: EndWords & { lines?: readonly string[] | undefined },
): EndWords {
  const { said } = request
  // A story may end there, and not with the usual call.
  const last = ending && ending !== USUAL_CALL && request.take(LAST_LINE)
  if (last) return { ending: quotedIn(request, last.groups[0]) ?? '' }
  const pattern = [...CHANGED, COMPLAINED].find((each) => each.test(said))
  const { old, now } = pattern?.exec(said)?.groups ?? {}
  const refused = (pattern === REMOVED ? removedIn(said) : [old]).flatMap(
    (words) => quotedIn(request, words) ?? [],
  )
  const before: EndWords = { ending, ...others }
  // "Replace “tea” with “coffee”" means a line, and not the name of the tea towel.
  const isInLine = (words: string) => lines.some((line) => stands(words, line))
  const next = quotedIn(request, now) ?? ''
  const changed = AT_END.flatMap((key) => {
    const fits = (words: string) =>
      (isInLine(words) ? isSame : stands)(words, before[key]) ||
      (key === 'price' && isSameMoney(words, before.price))
    const words = refused.find(fits)
    return words ? [[key, withOther(before[key], words, next)]] : []
  })
  if (pattern && changed.length > 0 && !refused.some(isInLine)) request.take(pattern)
  return Object.fromEntries(changed)
}

/** Takes the price from "It should say “$18”, not “$22”", unless a line has the old one. */
export function takeQuotedPrice(request: Request, lines: readonly string[] = []) {
  const pattern = REPLACED.find((each) => each.test(request.said))
  const { old, now } = pattern?.exec(request.said)?.groups ?? {}
  const [before = '', price = ''] = [old, now].map((words) => quotedIn(request, words))
  const isPrice = [before, price].every((words) => sumsIn(words)[0]?.written === words)
  if (!pattern || !isPrice || lines.some((line) => stands(before, line))) return undefined
  request.take(pattern)
  return { price }
}

/** Takes the words that shall stand on a video or picture. Changing one line keeps the others. */
export function takeLines(request: Request, before: readonly string[]): string[] | undefined {
  const { said } = request
  // Some may have named a product.
  const present = request.takeAll(/“\d+”/)
  for (const taken of present) request.putBack(taken)
  if (present.length === 0) {
    const [dropped] = request.take(DROPPED)?.groups ?? []
    return dropped ? before.toSpliced(lineAt(dropped, before), 1) : undefined
  }
  const isWritten = isForPicture(said) || BEHIND_THING.test(request.rest())
  const isOther = FORBIDDEN.test(said) || (REFERS.test(said) && !isWritten)
  if (changeIn(said, CHANGED).old === undefined && isOther) return undefined
  const quotesOf = (all: readonly (string | undefined)[]) =>
    all.flatMap((words) => quotedIn(request, words) ?? [])
  const lines = changesApart(said).reduce<string[] | undefined>((now, part) => {
    // "“Hot” instead of “Cold”" and "no “Sale”" refuse words that stand nowhere yet.
    const refused = quotesOf([changeIn(part, CHANGED).old, ...removedIn(part)])
    const named = present.flatMap(({ words }) => (part.includes(words) ? words : []))
    const wanted = quotesOf(named).filter((words) => !refused.includes(words))
    const changed = changedLines({ ...request, said: part }, wanted, now ?? before)
    return changed ?? (wanted.length > 0 ? wanted : now)
  }, undefined)
  for (const pattern of [...CHANGED, OPENING, NAMED, WORDS]) request.takeAll(pattern)
  return lines
}

const lineAt = (ordinal: string, { length }: readonly string[]) =>
  ordinal === 'last' ? length - 1 : Math.max(0, placeOf(ordinal))

const FULL_STOP = /\b(?:full stop|dot|period)\b/

function changedLines(request: Request, quotes: readonly string[], before: readonly string[]) {
  const { said } = request
  if (before.length === 0 || ONLY.test(said)) return undefined
  const quoted = (words = '') => quotedIn(request, words) ?? words
  const lineOf = (words: string) =>
    [isSame, stands, sharesWords]
      .map((fits) => before.findIndex((line) => fits(quoted(words), line)))
      .find((at) => at >= 0) ?? -1
  const { old = '', now } = changeIn(said, REPLACED)
  const isPlace = PLACE.test(old) || (ITS_PLACE.test(old) && lineOf(old) < 0)
  const at = isPlace ? -1 : lineOf(old)
  if (now && at >= 0) {
    const words = old.startsWith('“') ? quoted(old) : ''
    return [...new Set(before.with(at, withOther(before[at], words, quoted(now))))]
  }
  // Nobody has written these words, so there is nothing to change.
  if (now && old.startsWith('“')) return [...before]
  if (now && !NAMED.test(old) && !(isPlace && ONE_LINE.test(said))) return undefined
  const more = quotes.filter((words) => !before.some((line) => stands(words, line)))
  const removed = removedIn(said).map(lineOf)
  if (removed.length > 0) {
    const left = before.filter((_, at) => !removed.includes(at))
    // "Remove “A”, make it brighter and add “B”", but not "Remove “A”, it was for “B”"
    return isForPicture(said.replace(REMOVED, '')) ? [...left, ...more] : left
  }
  const [newest = '', another] = quotes
  if (another !== undefined && !/\badd “/.test(said)) {
    const place = COMPLAINED.test(said) ? before.findIndex((line) => stands(newest, line)) : -1
    return place >= 0 ? before.with(place, withOther(before[place], newest, another)) : undefined
  }
  const isOpening = OPENING.test(said)
  if (ADDED.test(said)) return isOpening ? [...more, ...before] : [...before, ...more]
  // "Make the text say “B”" means what stands there first, and the price only for another price.
  const isPriced = hasSum(newest) && before.some(hasSum)
  const headline = before.findIndex((line) => hasSum(line) === isPriced)
  const ordinal = isOpening ? 'first' : NAMED.exec(old || said)?.[1]
  const meant = /\bheadline\b/.test(said) ? headline : lineOf(newest)
  const place = ordinal ? lineAt(ordinal, before) : meant
  // A third line stands below two others.
  if (place === before.length) return [...before, newest]
  // "Make “B” the first line"
  const others = before.filter((line) => line !== newest)
  if (others.length < before.length) return others.toSpliced(place, 0, newest)
  // Scripts end their lines with a full stop. Whoever repeats one without it changes nothing.
  if (before[place] === `${newest}.` && !FULL_STOP.test(said)) return [...before]
  if (place in before) return before.with(place, newest)
  if (WRITTEN_ON.test(said)) {
    const words = before.filter((line) => !hasSum(line))
    const isPrice = sumsIn(newest)[0]?.written === newest
    return [...words, newest, ...(isPrice ? [] : before.filter(hasSum))]
  }
  if (headline >= 0 && ONE_LINE.test(said)) return before.with(headline, newest)
  const prices = hasSum(newest) ? [] : before.filter(hasSum)
  return prices.length > 0 ? [newest, ...prices] : undefined
}

const hasSum = (line: string) => sumsIn(line).length > 0

const wordsIn = (text: string): string[] => plainWords(text).match(/\p{L}{3,}/gu) ?? []
/** A corrected line still shares most of its words with the old one. */
function sharesWords(words: string, line: string) {
  const all = wordsIn(words)
  const shared = all.filter((word) => wordsIn(line).includes(word))
  return shared.length > 0 && 2 * shared.length >= all.length
}

/** "Closer" means the line "Closer." rather than "Look closer." */
const isSame = (words: string, text = '') =>
  plainWords(text) === plainWords(words) || (stands(words, text) && stands(text, words))

/** Whether a text has these words, next to each other. */
export function stands(words: string, text = '') {
  const [part, whole] = [words, text].map((each) => (plainWords(each).match(WORD) ?? []).join(' '))
  return Boolean(part) && ` ${whole} `.includes(` ${part} `)
}
const WORD = /[\p{L}\p{M}\p{N}\p{Sc}]+/gu

/** "Replace “tea” with “coffee”" keeps the rest of the text. */
function withOther(text = '', words: string, next: string) {
  const from = words ? text.toLowerCase().indexOf(words.toLowerCase()) : -1
  const start = text.slice(0, Math.max(0, from))
  // "“Back in store”, not “stock”" says the start as well.
  const kept = next.toLowerCase().startsWith(start.toLowerCase()) ? '' : start
  const all = from < 0 ? next : kept + next + text.slice(from + words.length)
  return all.trim().replace(/^./u, (first) => first.toUpperCase())
}
