import { keyOf, type Meanings, phraseAt, wordsFor } from '../lexicon.ts'
import { NAMING } from '../lexicon/naming.ts'
import { type Token, tokensOf } from '../tokens.ts'

/** A word as it is written in a text, with its capitals */
export interface Written extends Token {
  raw: string
  /** "Video", "version" and "the same", but not "picture frame" */
  isMedia: boolean
}

type Group = keyof typeof NAMING
const GROUPS = new Map<string, ReadonlySet<string>>(
  Object.entries(NAMING).map(([group, words]) => [group, new Set(words.split(/,\s*/))]),
)
const ARTICLES = wordsFor('a', 'the')

/** Whether a word belongs to one of these groups of the naming lexicon. */
export const isInGroup = (word: Written | undefined, ...groups: Group[]) =>
  word !== undefined && groups.some((group) => GROUPS.get(group)?.has(word.plain))

export const isArticle = (word?: Written) => word !== undefined && ARTICLES.has(word.plain)
export const isCapital = (word?: Written) =>
  word !== undefined && /^\p{Lu}/u.test(word.raw) && word.plain !== 'i'
/** Whether a word is in lower case. "Tilda 7" has no such word. */
export const isSmall = (word?: Written) =>
  word?.is === 'word' && !isCapital(word) && !isInGroup(word, 'ends', 'joins', 'is')
/** Every name ends at a punctuation mark or a price, but not at the "&" of "Salt & pepper". */
export const isMark = (word?: Written) =>
  !word || (word.is !== 'word' && word.is !== 'number' && !isInGroup(word, 'joins'))

/** "29.90" and "59 instead of 79" are prices too. */
const isPrice = ({ is, plain }: Token, next?: Token) =>
  is === 'money' || (is === 'number' && (/[.,]\d\d$/.test(plain) || next?.plain === 'instead'))

const isMade = (means: Meanings = {}) => (means.media ?? means.versions ?? means.same) !== undefined

export function writtenIn(text: string): Written[] {
  const tokens = tokensOf(text)
  const keys = tokens.map(keyOf)
  const words = tokens.map((token, at) => ({
    ...token,
    is: isPrice(token, tokens[at + 1]) ? 'money' : token.is,
    raw: text.slice(token.from, token.to),
    isMedia: isMade(phraseAt(keys, at)?.means),
  }))
  const isForSale = (word: Written, at: number) =>
    isInGroup(word, 'printed') &&
    [words[at - 1], words[at - 2]].some((before) => isInGroup(before, 'own'))
  return words.map((word, at) => (isForSale(word, at) ? { ...word, isMedia: false } : word))
}
