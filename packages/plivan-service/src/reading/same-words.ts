import { plainWords } from '@plivan/contract/plain-words.ts'

const wordsOf = (text: string): string[] =>
  plainWords(text).match(/[\p{L}\p{M}\p{N}\p{Sc}]+/gu) ?? []

/** Whether a text contains these words, next to each other. */
export function containsWords(words: string, text = '') {
  const part = wordsOf(words).join(' ')
  return part !== '' && ` ${wordsOf(text).join(' ')} `.includes(` ${part} `)
}

/** "Closer" means the line "Closer." rather than "Look closer." */
export const isSameWording = (words: string, text = '') =>
  containsWords(words, text) && containsWords(text, words)

/** A corrected line still shares most of its words with the old one. */
export function sharesWords(words: string, text: string) {
  const all = wordsOf(words).filter(({ length }) => length > 2)
  const shared = all.filter((word) => wordsOf(text).includes(word))
  return shared.length > 0 && 2 * shared.length >= all.length
}
