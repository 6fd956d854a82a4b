import { isWord, means, type Sense, sensesIn } from '../../words/senses.ts'

/** A result with its original name, and its title if it was renamed later. */
export interface Titled {
  id: string
  name?: string
  title?: string | undefined
}

/** Where a text names a result by its title. */
export interface Found {
  id: string
  from: number
  to: number
}

/** "Look closer" may be a title or a wish. After words such as "make" and "keep", it is a title. */
const leads = (last?: Sense) => means(last, 'make', 'of', 'in') || isWord(last, 'keep', 'approve')

/** "“Book now” brighter" is about a result, and "“Book now” at the end" about words. */
const isToldOf = (next?: Sense) => means(next, 'is', 'must', 'tone', 'pace', 'size', 'shape', 'bit')

/** "Make “Book now” the headline" is about words, not about a result. */
const isHeadline = (next?: Sense) => means(next, 'the', 'instead')

/**
 * Finds the results that a text names by their titles. The words of a title are not read as a wish:
 * “Look closer” asks for nothing closer.
 */
export function titlesIn(text: string, titled: readonly Titled[]): Found[] {
  const names = titled
    .flatMap(({ id, name, title }) => [name, title].map((words = '') => ({ id, words })))
    .filter(({ words }) => words !== '' && text.includes(words))
    // "The sun, without words" has to be found before "The sun".
    .toSorted((a, b) => b.words.length - a.words.length)
  if (names.length === 0) return []
  const senses = sensesIn(text, [])
  const found: Found[] = []
  for (const [at, { is, value, from, to: end }] of senses.entries()) {
    if (from < (found.at(-1)?.to ?? 0)) continue
    const isQuote = is === 'quote'
    const name = names.find(({ words }) =>
      isQuote ? value === words : words.includes(' ') && text.startsWith(words, from),
    )
    if (!name) continue
    const to = isQuote ? end : from + name.words.length
    const next = senses.find((sense) => sense.from >= to)
    if ((leads(senses[at - 1]) || isToldOf(next)) && !isHeadline(next))
      found.push({ id: name.id, from, to })
  }
  return found
}
