import { plainWords } from '../reading/plain-words.ts'
import type { Request } from './quotes.ts'

const QUOTE = String.raw`“(\d+)”`
const LINE = String.raw`(?:the )?(?:words?|text|line|lines|caption|headline|title|slogan|writing|letters|sentence)`
/** Quoted words may also name a video to go by, or a product. These say that they are meant for the picture. */
const FOR_PICTURE =
  /\b(?:words?|text|lines?|says?|saying|write|written|reads?|reading|put|add|caption|headline|slogan|title|(?:open|begin|end|start)(?:s|ing)? with|instead|typo|should be|must be|change|replace|swap|remove)\b/
const FORBIDDEN = /\b(?:don't|do not|dont|never|without|not)(?: \w+){0,4} “/
/** Beside quotes, so few letters ask for nothing else. */
const ALONE_MAX = 12
const PLACES = ['first|1st|top|upper', 'second|2nd', 'third|3rd', 'fourth|4th']

const CHANGED = new RegExp(
  String.raw`\b(?:change|replace|swap|turn|correct) (?:${LINE} )?(.+?) (?:to|with|by|for|into) ${QUOTE}`,
)
const REMOVED = new RegExp(
  String.raw`\b(?:remove|delete|drop|without|take (?:off|out|away)|no) (?:${LINE} )?${QUOTE}`,
)
const ADDED = /\b(?:add|another|also|below|under it|more)\b/

/** Takes the words that shall stand on a video or picture. Changing one line keeps the others. */
export function takeLines(request: Request, before: readonly string[]): string[] | undefined {
  const { quotes, said } = request
  if (quotes.length === 0) return undefined
  const rest = said.replaceAll(/“\d+”/g, '').trim()
  if (!FOR_PICTURE.test(rest) && rest.length >= ALONE_MAX) return undefined
  if (before.length === 0 && FORBIDDEN.test(said)) return undefined
  const lines = changedLines(request, before) ?? quotes
  for (const pattern of [CHANGED, REMOVED, ORDINAL, WORDS]) request.takeAll(pattern)
  request.takeAll(/“\d+”/)
  return lines
}

const ORDINAL = new RegExp(
  String.raw`\b(?:the |a )?(?:${PLACES.join('|')}|last) (?:${LINE}|1)(?: (?:should|must|shall))?(?: (?:say|read|be))?`,
)
const WORDS = new RegExp(
  String.raw`\b(?:(?:both |that |it )?(?:should |must )?(?:says?|saying|reads?|written|be)|(?:there is )?a typo|(?:with )?${LINE})\b`,
)

function changedLines({ quotes, said }: Request, before: readonly string[]) {
  const [newest = ''] = quotes.slice(-1)
  if (before.length === 0) return undefined
  const replaced = (at: number) => (at < 0 ? undefined : before.with(at, newest))
  const lineOf = (words: string) => {
    const named = quotes[Number(/“(\d+)”/.exec(words)?.[1] ?? -1)] ?? words
    return before.findIndex((line) => plainWords(line) === plainWords(named))
  }
  const [, old = '', removed] = CHANGED.exec(said) ?? []
  if (removed !== undefined && lineOf(old) >= 0) return replaced(lineOf(old))
  if (/\b(?:words|text|lines)$/.test(old)) return undefined
  const [, gone] = REMOVED.exec(said) ?? []
  if (gone !== undefined) return before.filter((_, at) => at !== lineOf(`“${gone}”`))
  if (quotes.length > 1) return undefined
  if (ADDED.test(said)) return [...before, newest]
  const place = PLACES.findIndex((words) =>
    new RegExp(String.raw`\b(?:${words}) (?:line|1|sentence|word)\b`).test(said),
  )
  if (place >= 0 && place < before.length) return replaced(place)
  if (/\blast (?:line|1|sentence)\b/.test(said)) return replaced(before.length - 1)
  // A corrected line still shares most of its words with the old one.
  return replaced(before.findIndex((line) => sharesWords(line, newest)))
}

const wordsIn = (text: string): string[] => plainWords(text).match(/\p{L}{3,}/gu) ?? []
const sharesWords = (one: string, other: string) =>
  wordsIn(one).some((word) => wordsIn(other).includes(word))
