import { COURTESY } from './lexicon/courtesy.ts'
import { LOOKS } from './lexicon/looks.ts'
import { OFFERS } from './lexicon/offers.ts'
import { TALK } from './lexicon/talk.ts'
import { THINGS } from './lexicon/things.ts'
import { type Token, tokensOf } from './tokens.ts'

const TABLES = { ...THINGS, ...LOOKS, ...OFFERS, ...TALK, ...COURTESY }
/** What a word can mean, such as "tone" or "media". */
export type Kind = keyof typeof TABLES

/** The words of a table by their meaning. Most tables are a plain list with a single meaning. */
function listsOf(kind: Kind): Readonly<Record<string, string>> {
  const table = TABLES[kind]
  return typeof table === 'string' ? { '': table } : table
}

/** All single words of some tables. */
export const wordsFor = (...kinds: Kind[]): ReadonlySet<string> =>
  new Set(kinds.flatMap((kind) => Object.values(listsOf(kind)).join(' ').split(/,? /)))
/** Everything that some words can mean: "warm" is a light and a kind of music. */
export type Meanings = Partial<Record<Kind, string>>

/** "One" and "1" are the same, and "video x2" is not the second one. */
export const keyOf = ({ is, plain, value }: Token) =>
  is === 'number' && !/^[x×]/.test(plain) ? `${value}` : plain

interface Entry {
  words: string[]
  means: Meanings
}

/** All phrases by their first word, the longest first. */
const entries = readTables()

function readTables() {
  const all = new Map<string, Entry>()
  for (const kind of Object.keys(TABLES) as Kind[]) {
    for (const [value, list] of Object.entries(listsOf(kind))) {
      for (const phrase of list.split(', ')) {
        const words = tokensOf(phrase).map(keyOf)
        const key = words.join(' ')
        const entry = all.get(key) ?? { words, means: {} }
        all.set(key, { words, means: { ...entry.means, [kind]: value } })
      }
    }
  }
  const byFirst = new Map<string, Entry[]>()
  for (const entry of [...all.values()].toSorted((a, b) => b.words.length - a.words.length)) {
    const [first = ''] = entry.words
    byFirst.set(first, [...(byFirst.get(first) ?? []), entry])
  }
  return byFirst
}

/** The longest phrase that begins at a place, and all that it can mean. */
export function phraseAt(keys: readonly string[], at: number): Entry | undefined {
  return entries
    .get(keys[at] ?? '')
    ?.find(({ words }) => words.every((word, place) => keys[at + place] === word))
}

/** All single words that mean something. */
export const KNOWN_WORDS: ReadonlySet<string> = new Set(
  [...entries.values()].flat().flatMap(({ words }) => words),
)
