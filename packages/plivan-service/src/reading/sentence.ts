import { escaped } from '../word-patterns.ts'
import { plainWords } from './plain-words.ts'

/** A stretch of a sentence, with the groups of the pattern that found it. */
export interface Taken {
  from: number
  to: number
  words: string
  groups: readonly (string | undefined)[]
}

/**
 * A sentence from which readers take what they understand. Whatever is left over has been understood by
 * nobody: who acts on a sentence asks for it first, and names it.
 */
export interface Sentence {
  /** All of it, as readers compare it. */
  said: string
  /** Takes the first match away. */
  take: (pattern: RegExp) => Taken | undefined
  takeAll: (pattern: RegExp) => Taken[]
  /** The stretches that nobody has taken, without words that mean nothing by themselves. */
  left: (fillers?: ReadonlySet<string>) => string[]
}

/** Stands for each letter that was taken, so that words around a gap do not become neighbours. */
const GONE = '¦'

/** Words that are spelled almost like one of the `known` are read as it, unless they stand in a name. */
export function openSentence(
  text: string,
  known: ReadonlySet<string> = new Set(),
  named: readonly { name: string }[] = [],
): Sentence {
  const inNames = new Set(named.flatMap(({ name }) => plainWords(name).match(/\p{L}+/gu) ?? []))
  const said = spelledLike(plainWords(text), known, inNames)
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
    take,
    takeAll(pattern) {
      const all: Taken[] = []
      for (let found = take(pattern); found; found = take(pattern)) all.push(found)
      return all
    },
    left: (fillers = FILLERS) =>
      rest
        .split(/¦+(?:'s\b)?|[^\p{L}\p{N}$€£%'’& .,-]+|[.,-]+(?=\s|$)/u)
        .map((stretch) => withoutEnds(stretch.trim().split(/\s+/).filter(Boolean), fillers))
        .filter(Boolean),
  }
}

function withoutEnds(words: string[], fillers: ReadonlySet<string>) {
  const means = (word: string) => /[\p{L}\p{N}]/u.test(word) && !fillers.has(word)
  return words.slice(words.findIndex(means), words.findLastIndex(means) + 1).join(' ')
}

/** Words that change nothing about what is asked for. */
export const wordsOf = (list: string) => new Set(list.split(/\s+/).filter(Boolean))

/** They may stand in any sentence. */
export const FILLERS = wordsOf(`
  a an the this that these those it its it's them they i i'd i'm i've me my mine we we'd we've us our ours you your u
  and or so then also too of for to in on at with by from as
  is are am was were be been do does did done can could would will may might shall let let's have has had get got
  please pls plz kindly asap thanks thank thx ty cheers hey hi hello ok okay yes well just now actually really quickly quick maybe perhaps
  want wants wanted need needs like love rather tell show give make say there here some any bit little lot much very quite
  tbh btw um uh oh sorry wait
`)

const patterns = new Map<string, RegExp>()

/** Finds any of these phrases as whole words, the longest first. */
export function anyPhrase(phrases: readonly string[]) {
  const key = phrases.join('\n')
  const pattern = patterns.get(key) ?? patternFor(phrases)
  patterns.set(key, pattern)
  return pattern
}

function patternFor(phrases: readonly string[]) {
  const any = phrases
    .toSorted((a, b) => b.length - a.length)
    .map((phrase) => escaped(plainWords(phrase)))
    .join('|')
  return new RegExp(String.raw`(?<![\p{L}\p{N}])(?:${any})(?![\p{L}\p{N}])`, 'u')
}

/** From here on a slip of the finger leaves a word that is no other one. */
const LETTERS_MIN = 5

function spelledLike(text: string, known: ReadonlySet<string>, kept: ReadonlySet<string>) {
  if (known.size === 0) return text
  return text.replace(/\p{L}+/gu, (word) =>
    word.length < LETTERS_MIN || known.has(word) || kept.has(word) || FILLERS.has(word)
      ? word
      : ([...known].find((other) => other.length >= LETTERS_MIN && isSlip(word, other)) ?? word),
  )
}

/**
 * One letter too many or too few, or two that changed places. The first one is right, and another ending
 * makes another word: "summer" is not "summery".
 */
function isSlip(word: string, other: string) {
  if (word[0] !== other[0] || Math.abs(word.length - other.length) > 1) return false
  if (word.startsWith(other) || other.startsWith(word)) return false
  let at = 1
  while (at < word.length && word[at] === other[at]) at += 1
  const rest = (text: string, skipped: number) => text.slice(at + skipped)
  return (
    rest(word, 1) === rest(other, 0) ||
    rest(word, 0) === rest(other, 1) ||
    (word[at] === other[at + 1] && word[at + 1] === other[at] && rest(word, 2) === rest(other, 2))
  )
}
