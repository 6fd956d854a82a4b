import { type Token, tokensOf } from './tokens.ts'

/*
 * Patterns for wishes that are recognised by their wording. A pattern is written as people say it:
 * "can/could you write" matches either word, and "make a* LOGO" any phrase of the list LOGO.
 *
 * A word with a star may be missing or repeated. `?` is any word, `_` any word except small ones
 * such as "the", and `#` a number or sum. `,` is a pause, and `.` the end of a sentence. Both also
 * match the beginning and the end of a text.
 *
 * The words after `|` have to follow but are not part of the match: "in a CITY | ,". The words
 * after `!` must not follow: "photo ! of a CITY".
 */

/** Phrases by the name of their list */
export type Lists = Readonly<Record<string, string>>

type Words = readonly Token[]
/** Returns how many words match at an index */
type Fits = (words: Words, at: number) => number
type Step = { fits: Fits; isOptional: boolean } | '|' | '!'

/** Small words, which `_` does not match */
const SMALL = new Set(
  'a an the my our your his her their its this that these those i we you it they and or but for of to from like as at by in on with without about no not who is are was were so if'.split(
    ' ',
  ),
)
/**
 * The maximum number of repetitions of a step with a star. Longer matches would include unrelated
 * words, and would be slow in a text without full stops.
 */
const REPEATS_MAX = 15

const STOP = /^(?:[.!?;…]|\n\s*)$/

const isWord = (token?: Token) => token !== undefined && token.is !== 'mark'
const isEdge = (words: Words, at: number) => at === -1 || at === words.length
export const isStop = (words: Words, at: number) =>
  isEdge(words, at) || STOP.test(words[at]?.plain ?? '')

const ANY: Readonly<Record<string, (words: Words, at: number) => boolean>> = {
  '.': isStop,
  ',': (words, at) => isEdge(words, at) || words[at]?.is === 'mark',
  '?': (words, at) => isWord(words[at]),
  _: (words, at) => isWord(words[at]) && !SMALL.has(words[at]?.plain ?? ''),
  '#': (words, at) => /^(?:number|money|percent)$/.test(words[at]?.is ?? ''),
}

/** Returns a matcher for the longest of the given phrases. */
function longestOf(phrases: readonly string[]): Fits {
  const all = phrases.map((phrase) => tokensOf(phrase).map(({ plain }) => plain))
  const firsts = new Set(all.map(([first]) => first))
  const known = new Set(all.map((words) => words.join(' ')))
  const longest = Math.max(...all.map(({ length }) => length))
  return (words, at) => {
    if (!firsts.has(words[at]?.plain)) return 0
    const next = words.slice(at, at + longest).map(({ plain }) => plain)
    while (next.length > 0 && !known.has(next.join(' '))) next.pop()
    return next.length
  }
}

function listed(choice: string, lists: Lists) {
  const list = lists[choice]
  // A misspelled list name would never match anything.
  if (!list && /^[A-Z]+$/.test(choice)) throw new Error(`There is no list “${choice}”`)
  return list?.split(', ') ?? choice
}

function stepOf(written: string, lists: Lists): Step {
  if (written === '|' || written === '!') return written
  const choices = written.replace(/\*$/, '').split('/')
  const any = choices.flatMap((choice) => ANY[choice] ?? [])
  const phrases = choices
    .filter((choice) => !(choice in ANY))
    .flatMap((choice) => listed(choice, lists))
  const fits = longestOf(phrases)
  return {
    fits: (words, at) => fits(words, at) || Number(any.some((isAny) => isAny(words, at))),
    isOptional: written.endsWith('*'),
  }
}

/**
 * Returns the index at which each step begins, and the index after the last one. Undefined if the
 * steps do not match.
 */
function follow([step, ...next]: readonly Step[], words: Words, at: number): number[] | undefined {
  if (!step) return [at]
  if (step === '|') return follow(next, words, at) && [at]
  if (step === '!') return follow(next, words, at) ? undefined : [at]
  const ends = step.isOptional ? [at] : []
  let [end, length] = [at, step.fits(words, at)]
  while (length > 0) {
    end += length
    ends.unshift(end)
    length = step.isOptional && ends.length < REPEATS_MAX ? step.fits(words, end) : 0
  }
  for (const each of ends) {
    const further = follow(next, words, each)
    if (further) return [at, ...further]
  }
  return undefined
}

/**
 * Returns a reader for tables of wordings. The reader finds the first wording of a table that
 * matches at an index, and returns its end and the start of its last phrase.
 */
export function readerOf<Name extends string>(
  tables: Readonly<Record<Name, readonly string[]>>,
  lists: Lists,
) {
  const all = new Map<string, Step[][]>(
    Object.entries<readonly string[]>(tables).map(([name, wordings]) => [
      name,
      wordings.map((wording) => wording.split(' ').map((step) => stepOf(step, lists))),
    ]),
  )
  return (name: Name, words: Words, at: number) => {
    for (const steps of all.get(name) ?? []) {
      const places = follow(steps, words, at)
      if (places) return { to: places.at(-1) ?? at, last: places.at(-2) ?? at }
    }
    return undefined
  }
}
