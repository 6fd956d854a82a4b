import type { Kind } from '../lexicon.ts'
import type { Sense } from '../senses.ts'

/** A kind of the lexicon, a kind of token such as "number", or the word itself: "=too" */
type Word = Kind | Sense['is'] | `=${string}`
/** One word, one that may be missing ("the?"), or any of several. An empty one lets all of them be missing. */
type Part = Word | `${Word}?` | readonly (Word | '' | ((sense: Sense) => boolean))[]
/** How words follow each other: "number seconds" finds "15 seconds". */
export type Form = readonly Part[]

const fits = (sense: Sense, word: string) =>
  word.startsWith('=')
    ? sense.plain === word.slice(1)
    : sense.is === word || Object.hasOwn(sense.means, word)

/** The words of a form, if they begin at a place. */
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

/** The words of the first form that begins at a place. */
export function firstOf(forms: readonly Form[], at: number, senses: readonly Sense[]) {
  for (const form of forms) {
    const words = formAt(form, at, senses)
    if (words) return words
  }
  return undefined
}
