import { plainWords } from '../plain-words.ts'
import { phraseIn, type Sentence, WORD_END, WORD_START } from './sentence.ts'

/** The part before a comma, such as "Fluted vase" in "Fluted vase, always on" */
const BEGINNING = /^([^,]+),/
/** The name of a published ad ends with the day of its publication: "look closer (dec 31)". */
const BEFORE_DAY = /^(.+) \([a-z]{3} \d{1,2}\)$/

/**
 * What an operator may call an item: its whole name, or the beginning of it if no other name begins
 * like that. Some beginnings are too ambiguous: "Sunday" of "Sunday, served" is a day, and "our
 * ads" means more than "our ads (dec 31)".
 */
function callingsOf<Named extends { name: string }>(
  named: Named,
  all: readonly Named[],
  { knows }: Sentence,
) {
  const [, title = ''] = BEFORE_DAY.exec(named.name) ?? []
  const [, start = title] = BEGINNING.exec(named.name) ?? []
  const isUsual = plainWords(start).split(' ').every(knows)
  const isName = start && (!isUsual || (!title && /\S\s+\S/.test(start)))
  const isOnly = isName && all.every((each) => each === named || !each.name.startsWith(start))
  return [named.name, ...(isOnly ? [start] : [])].map((calling) => ({ named, calling }))
}

/**
 * Takes the items that a sentence calls by name, such as an ad named "Sunday, served", and returns
 * them in the order of the sentence.
 */
export function takeNames<Named extends { name: string }>(
  sentence: Sentence,
  all: readonly Named[],
): Named[] {
  const found = all
    .flatMap((named) => callingsOf(named, all, sentence))
    .toSorted((a, b) => b.calling.length - a.calling.length)
    .flatMap(({ named, calling }) => {
      const [first = ''] = plainWords(calling).split(' ')
      // Most names are not in the sentence, and this check is cheaper than a pattern.
      if (!sentence.said.includes(first)) return []
      // "Giftboxes" also means "Gift boxes", and "20% off" also means the ad "20 off".
      const name = phraseIn(calling).replaceAll(' ', '%? ?')
      const taken =
        /[\p{L}\p{N}]/u.test(name) &&
        sentence.take(new RegExp(`["“„']?${WORD_START}${name}${WORD_END}["”“']?`, 'u'))
      return taken ? [{ named, at: taken.from }] : []
    })
    .toSorted((a, b) => a.at - b.at)
  return [...new Set(found.map(({ named }) => named))]
}

/** Shorter words are too common to identify a name. */
const OWN_LETTERS_MIN = 4

/**
 * Takes the only item that can be meant by a part of its name, as in "the candles campaign".
 * `after` and `before` are patterns for the text around that part.
 */
export function takeNickname<Named extends { name: string }>(
  sentence: Sentence,
  all: readonly Named[],
  after = '',
  before = String.raw`(?<![\p{L}\p{N}])`,
): Named | undefined {
  const words = all.map(({ name }) => ownWords(name))
  return all.find(({ name }, at) => {
    const isOwn = (word: string) => words.filter((others) => others.includes(word)).length === 1
    const own = (words[at] ?? []).filter(isOwn)
    const any = `(?:${lettersOf(name).map(stemOf).join('|')})s?`
    const pattern = String.raw`${before}(?:${any} )*(?:${own.join('|')})s?(?: ${any})*${after}(?![\p{L}\p{N}])`
    return own.length > 0 && sentence.take(new RegExp(pattern, 'u'))
  })
}

const lettersOf = (name: string) => plainWords(name).match(/\p{L}+/gu) ?? []

const stemOf = (word: string) => word.replace(/s$/, '')

const ownWords = (name: string) =>
  lettersOf(name)
    .filter((word) => word.length >= OWN_LETTERS_MIN)
    .map(stemOf)
