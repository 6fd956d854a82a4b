import type { Kind } from '../lexicon.ts'
import type { Sense } from '../senses.ts'

/** A kind of the lexicon, a kind of token such as "number", or the word itself: "=too" */
type Word = Kind | Sense['is'] | `=${string}`
/**
 * One word, an optional one ("the?"), or one of several. An empty string among several makes them
 * optional.
 */
type Part = Word | `${Word}?` | readonly (Word | '' | ((sense: Sense) => boolean))[]
/** A sequence of words: "number seconds" finds "15 seconds". */
export type Form = readonly Part[]

const fits = (sense: Sense, word: string) =>
  word.startsWith('=')
    ? sense.plain === word.slice(1)
    : sense.is === word || Object.hasOwn(sense.means, word)

/** Returns the words at an index if they match the form. */
export function formAt(form: Form, at: number, senses: readonly Sense[]) {
  let end = at
  for (const part of form) {
    const words = typeof part === 'string' ? part.split('?') : part
    const sense = senses[end]
    const isThere =
      sense && words.some((word) => (typeof word === 'string' ? fits(sense, word) : word(sense)))
    if (isThere) end += 1
    else if (!words.includes('')) return undefined
  }
  return senses.slice(at, end)
}

/** Returns the words at an index that match the first fitting form. */
export function firstFormAt(forms: readonly Form[], at: number, senses: readonly Sense[]) {
  for (const form of forms) {
    const words = formAt(form, at, senses)
    if (words) return words
  }
  return undefined
}
