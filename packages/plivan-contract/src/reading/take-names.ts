import { plainWords } from '../plain-words.ts'
import { phraseIn, type Sentence, WORD_END, WORD_START } from './sentence.ts'

/** What stands before a comma, such as "Fluted vase" of "Fluted vase, always on" */
const BEGINNING = /^([^,]+),/
/** An ad gets the day on which it was published behind its title, such as "look closer (dec 31)". */
const BEFORE_DAY = /^(.+) \([a-z]{3} \d{1,2}\)$/

/**
 * What somebody may be called: the whole name, and its beginning unless others begin like that too. "Sunday"
 * of "Sunday, served" is a day, and "our ads" means more than "our ads (dec 31)".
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

/** Takes what is called by its name, such as an ad named "Sunday, served", in the order of the sentence. */
export function takeNames<Named extends { name: string }>(
  sentence: Sentence,
  all: readonly Named[],
): Named[] {
  const found = all
    .flatMap((named) => callingsOf(named, all, sentence))
    .toSorted((a, b) => b.calling.length - a.calling.length)
    .flatMap(({ named, calling }) => {
      const [first = ''] = plainWords(calling).split(' ')
      // Most names are not there, and this is seen without a pattern.
      if (!sentence.said.includes(first)) return []
      // "Giftboxes" are gift boxes, and the ad "20 off" is of 20% off.
      const name = phraseIn(calling).replaceAll(' ', '%? ?')
      const taken =
        /[\p{L}\p{N}]/u.test(name) &&
        sentence.take(new RegExp(`["“„']?${WORD_START}${name}${WORD_END}["”“']?`, 'u'))
      return taken ? [{ named, at: taken.from }] : []
    })
    .toSorted((a, b) => a.at - b.at)
  return [...new Set(found.map(({ named }) => named))]
}

/** Shorter words tell no names apart. */
const OWN_LETTERS_MIN = 4

/**
 * Takes the only one that some words of its name can mean, as in "the candles campaign". `after` and
 * `before` are patterns for what must stand around them.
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
