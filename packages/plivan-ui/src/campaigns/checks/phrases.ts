import type { FoundText } from './addresses.ts'

/** Word boundaries that work for letters of any alphabet, unlike `\b`. */
export const WORD_START = '(?<![\\p{L}\\p{N}])'
const WORD_END = '(?![\\p{L}\\p{N}])'

/** Configured phrases are plain text, not patterns: "C++" and "(new)" match literally. */
export const escaped = (text: string) => text.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&')

/**
 * Returns a pattern that finds a phrase as whole words, ignoring case and the amount of space
 * between them.
 */
export function termPattern(phrase: string) {
  const words = phrase.trim().split(/\s+/).filter(Boolean).map(escaped)
  return words.length > 0
    ? new RegExp(`${WORD_START}${words.join('\\s+')}${WORD_END}`, 'giu')
    : undefined
}

export function mentionsOf(text: string, phrase: string): FoundText[] {
  const pattern = termPattern(phrase)
  return pattern
    ? [...text.matchAll(pattern)].map(({ 0: raw, index }) => ({
        raw,
        start: index,
        end: index + raw.length,
      }))
    : []
}
