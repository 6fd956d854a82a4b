import { isPause, isWord, means, type Sense, sensesIn } from '../../words/senses.ts'

/** Something that has a name of its own, and maybe another one that it got later. */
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

/** "Look closer" may be a title or a wish. Only behind such words does it name a result. */
const leads = (isQuote: boolean, last?: Sense) =>
  means(last, 'make', 'of', 'in') ||
  isWord(last, 'keep', 'approve') ||
  // "Only “Book now”" wants no other words.
  (!isQuote && means(last, 'only'))

/** "“Book now” brighter" is about a result, and "“Book now” at the end" about words. */
const isToldOf = (next?: Sense) => means(next, 'is', 'must', 'tone', 'pace', 'size', 'shape', 'bit')

/** "Make “Book now” the headline" names words, and no result. */
const isHeadline = (next?: Sense) => means(next, 'the', 'instead') || isWord(next, 'as')

/** Where words name results by their titles, which may hold any words: “Look closer” asks for nothing closer. */
export function titlesIn(text: string, titled: readonly Titled[]): Found[] {
  const names = titled
    .flatMap(({ id, name, title }) => [name, title].map((words = '') => ({ id, words })))
    .filter(({ words }) => words !== '' && text.includes(words))
    // "The sun, without words" begins as "The sun" does.
    .toSorted((a, b) => b.words.length - a.words.length)
  if (names.length === 0) return []
  const senses = sensesIn(text, [])
  const found: Found[] = []
  for (const [at, { is, value, from, to: end }] of senses.entries()) {
    const last = found.at(-1)
    if (last && from < last.to) continue
    const isQuote = is === 'quote' && end - from > value.length
    const name = names.find(({ words }) =>
      isQuote ? value === words : words.includes(' ') && startsWith(text, words, from),
    )
    if (!name) continue
    const to = isQuote ? end : from + name.words.length
    const next = senses.find((sense) => sense.from >= to)
    const lead = senses
      .slice(0, at)
      .findLast((sense) => !means(sense, 'the', 'and') && !isPause(sense))
    // "Keep “One” and “Two”"
    const isListed =
      last !== undefined && lead !== undefined && lead.from < last.to && lead.from >= last.from
    if ((leads(isQuote, lead) || isListed || isToldOf(next)) && !isHeadline(next))
      found.push({ id: name.id, from, to })
  }
  return found
}

const startsWith = (text: string, words: string, from: number) =>
  text.startsWith(words, from) && !/^\p{L}/u.test(text.slice(from + words.length))
