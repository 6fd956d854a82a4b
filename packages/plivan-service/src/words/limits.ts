import { tokensWithQuotes } from './asked-words.ts'
import { LIMIT_LISTS, LIMITS } from './lexicon/limits.ts'
import { readerOf } from './wordings.ts'

const read = readerOf(LIMITS, LIMIT_LISTS)
const ALL = [
  'seen',
  'logo',
  'print',
  'writing',
  'voice',
  'gif',
  'free',
  'carousel',
  'colour',
  'language',
] as const
type Limit = (typeof ALL)[number]

const { LIVING, PLACES, OF_PERSON } = LIMIT_LISTS
const SEEN = new Set(`${LIVING}, ${PLACES}`.split(', '))
const PERSON = new Set(`${OF_PERSON}, me, i, i'm`.split(', '))

/**
 * Whether a word names a living being or a place. "Dog" does not mean the dog biscuits, nor
 * "garden" the garden balm.
 */
export const isPersonOrPlace = (word: string) => SEEN.has(word)

/**
 * Returns what a text asks for that cannot be made here, each with the word that names it: "hand"
 * for "my wallet in a hand".
 */
export function limitsNamed(text: string): Partial<Record<Limit, string>> {
  const words = tokensWithQuotes(text)
  const places = [-1, ...words.keys()]
  const spared = new Set(places.map((at) => read('spared', words, at)?.to))
  const named = ALL.flatMap((limit) => {
    const found = places
      .flatMap((at) => read(limit, words, at) ?? [])
      .find(({ to }) => !spared.has(to))
    if (!found) return []
    const word = words.slice(found.last, found.to).map(({ plain }) => plain)
    return [[limit, PERSON.has(word.join(' ')) ? 'person' : word.join(' ')]]
  })
  return Object.fromEntries(named)
}
