import { wordsOf } from './asked-words.ts'
import { LIMIT_LISTS, LIMITS } from './lexicon/limits.ts'
import { readerOf } from './wordings.ts'

const read = readerOf(LIMITS, LIMIT_LISTS)
const ALL = [
  'seen',
  'logo',
  'print',
  'voice',
  'gif',
  'free',
  'carousel',
  'colour',
  'language',
] as const
type Limit = (typeof ALL)[number]

/** What somebody asks for though nobody here can make it, each with its word: "hand" for "my wallet in a hand". */
export function limitsNamed(text: string): Partial<Record<Limit, string>> {
  const words = wordsOf(text)
  const places = [-1, ...words.keys()]
  const spared = new Set(places.map((at) => read('spared', words, at)?.to))
  const named = ALL.flatMap((limit) => {
    const found = places
      .flatMap((at) => read(limit, words, at) ?? [])
      .find(({ to }) => !spared.has(to))
    return found ? [[limit, text.slice(words[found.last]?.from, words[found.to - 1]?.to)]] : []
  })
  return Object.fromEntries(named)
}
