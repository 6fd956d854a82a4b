import { shownMoney } from '../money.ts'
import { meantWords, plainWords } from '../plain-words.ts'
import { withoutTypos } from '../typos.ts'
import { escaped } from '../word-patterns.ts'

/** A stretch of a sentence, with the groups of the pattern that found it. */
export interface Taken {
  from: number
  to: number
  words: string
  groups: readonly (string | undefined)[]
}

/**
 * A sentence from which readers take the parts that they understand. Whatever is left over was not
 * understood: code that acts on a sentence has to check for it first, and name it to the operator.
 */
export interface Sentence {
  /** The whole sentence in plain words. */
  said: string
  /** Whether the reader knows a word, so that the word alone cannot be a name. */
  knows: (word: string) => boolean
  /** Takes the first match out of the sentence. */
  take: (pattern: RegExp) => Taken | undefined
  takeAll: (pattern: RegExp) => Taken[]
  /** Puts back a stretch that turned out to mean something else, so that others can take it. */
  putBack: (taken: Taken) => void
  /** The text that has not been taken yet, with "it" or another word in place of each gap. */
  rest: (instead?: string) => string
  /** The stretches that have not been taken, without the fillers at their ends. */
  left: (fillers?: ReadonlySet<string>) => string[]
}

/** Replaces each letter that was taken, so that the words around a gap do not become neighbours. */
const GONE = '¦'
const GONES = /¦+/g

/** The words and names that a reader knows. */
export interface Vocabulary {
  /** The words that the reader knows. Typos of these, and of words in names, are corrected. */
  words?: ReadonlySet<string>
  named?: readonly { name: string }[]
  /** Patterns for things that can replace one another, such as "square" and "wide". */
  kinds?: readonly RegExp[]
}

export function openSentence(
  text: string,
  { words, named = [], kinds = [] }: Vocabulary = {},
): Sentence {
  const names = () => named.map(({ name }) => plainWords(name))
  const meant = meantWords(text, () =>
    named.length > 0 ? [...kinds, anyPhraseGlobal(names())] : kinds,
  )
  const said = words
    ? withoutTypos(
        meant,
        names().flatMap((name) => name.match(/\p{L}+/gu) ?? []),
        words,
      )
    : meant
  let rest = said

  function take(pattern: RegExp): Taken | undefined {
    const found = pattern.exec(rest)
    if (!found?.[0]) return undefined
    const [words, ...groups] = found
    const [from, to] = [found.index, found.index + words.length]
    rest = rest.slice(0, from) + GONE.repeat(words.length) + rest.slice(to)
    return { from, to, words, groups }
  }

  return {
    said,
    knows: (word) => !words || words.has(word),
    take,
    takeAll(pattern) {
      const all: Taken[] = []
      for (let found = take(pattern); found; found = take(pattern)) all.push(found)
      return all
    },
    putBack({ from, to, words }) {
      rest = rest.slice(0, from) + words + rest.slice(to)
    },
    rest: (instead = 'it') => rest.replaceAll(GONES, ` ${instead} `),
    left: (fillers = FILLERS) =>
      rest
        .split(/¦+(?:'s\b)?|[^\p{L}\p{M}\p{N}\p{Sc}%'’&+ .,:/-]+|[.,:-]+(?=\s|$)/u)
        .map((stretch) => withoutEnds(stretch.trim().split(/\s+/).filter(Boolean), fillers))
        .filter(Boolean),
  }
}

/** Quotes the leftover words, such as “on radio” and “not”, as they were written in `text`. */
export const inQuotes = (left: readonly string[], text = '') =>
  left.map((words) => `“${originalWords(words, text) ?? shownMoney(words)}”`).join(' and ')

/** In texts with more words than this, searching for the original wording takes too long. */
const WORDS_MAX = 200
/**
 * How many more words the original wording may have: "a couple of things" has two more than "2
 * things".
 */
const LONGER = [0, 1, 2]
const MARKS = /^[^\p{L}\p{N}\p{Sc}+]+|[^\p{L}\p{M}\p{N}\p{Sc}%+]+$/gu

/** Finds the original wording of plain words in a text, unless the text is too long. */
export function originalWords(words: string, text: string) {
  const all = text.split(/\s+/)
  if (all.length > WORDS_MAX) return undefined
  const plain = plainWords(words)
  const { length } = words.split(' ')
  return all
    .flatMap((_, from) => LONGER.map((more) => all.slice(from, from + length + more).join(' ')))
    .map((part) => part.replaceAll(MARKS, ''))
    .find((part) => plainWords(part) === plain)
}

const TELLS_WHEN = /^(?:in|for|from|of|by|since|until|till|during)$/

function withoutEnds(words: string[], fillers: ReadonlySet<string>) {
  // "May" is a month in "in May" and a filler in "may I".
  const isMonth = (word: string, at: number) =>
    word === 'may' && TELLS_WHEN.test(words[at - 1] ?? '')
  const means = (word: string, at: number) =>
    /[\p{L}\p{N}]/u.test(word) && (!fillers.has(word) || isMonth(word, at))
  return words.slice(words.findIndex(means), words.findLastIndex(means) + 1).join(' ')
}

export const wordsOf = (list: string) => new Set(list.split(/\s+/).filter(Boolean))

/** Words that may appear in any sentence without changing what is asked for. */
export const FILLERS = wordsOf(`
  a an the this that these those it its it's them they i i'd i'm i've me my mine we we'd we've lets us our ours you your u
  and n so then also too of for to in on at with by from as
  is are am was were be been do does did done can could would will may might shall let let's have has had get got
  please pls plz kindly asap thanks thank thx ty cheers hey hi hello ok okay yes well just now actually really quickly quick maybe perhaps
  want wants wanted need needs like love rather tell show give make say there here some any bit little tiny slightly somewhat total touch tad know lot much very quite
  tbh btw um uh oh sorry wait lol haha idk imo rn r ur teh way bro hmm hm ah guys team dear u're
  i'll we'll you'll i'm im id ill ive anyway honestly basically
`)

/** Words that the readers' patterns look for. */
const PATTERN_WORDS = wordsOf(`
  without instead place second seconds minute minutes between should
  today yesterday week month year weekend monday tuesday wednesday thursday friday saturday sunday
  january february march april june july august september october november december
`)

/** All words that a reader knows, by which typos are corrected. */
export const knownWords = (...lists: readonly ReadonlySet<string>[]) =>
  new Set([...lists, FILLERS, PATTERN_WORDS].flatMap((list) => [...list]))

const patterns = new Map<string, RegExp>()

/** Finds any of these phrases as whole words, the longest first. */
export function anyPhrase(phrases: readonly string[]) {
  const key = phrases.join('\n')
  const pattern = patterns.get(key) ?? patternFor(phrases)
  patterns.set(key, pattern)
  return pattern
}

/** Like `anyPhrase`, but finds all matches. */
export const anyPhraseGlobal = (phrases: readonly string[]) => new RegExp(anyPhrase(phrases), 'gu')

/** A phrase as part of a pattern. "Bath & kitchen" also finds "Bath and kitchen". */
export const phraseIn = (phrase: string) =>
  escaped(plainWords(phrase)).replaceAll(/ (?:and|&) /g, ' (?:and|&) ')

/** Japanese, Chinese and Thai have no spaces between words. */
const BLANKLESS = String.raw`[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Thai}]`
const BESIDE_OTHERS = `(?<=${BLANKLESS})|(?=${BLANKLESS})`
/** Parts of a pattern that match where a word or a name can begin or end. */
export const WORD_START = String.raw`(?:(?<![\p{L}\p{N}])|${BESIDE_OTHERS})`
export const WORD_END = String.raw`(?:(?![\p{L}\p{N}])|${BESIDE_OTHERS})`

function patternFor(phrases: readonly string[]) {
  const any = phrases
    .toSorted((a, b) => b.length - a.length)
    .map(phraseIn)
    .join('|')
  return new RegExp(`${WORD_START}(?:${any})${WORD_END}`, 'u')
}
