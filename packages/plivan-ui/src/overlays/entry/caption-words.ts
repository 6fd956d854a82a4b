import type { LibraryTextCaptionLine } from '@plivan/contract/records/library-text.ts'

export const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean)

/** The number of characters in a text, without white space. */
export const letterCount = (text: string) => Array.from(text.replace(/\s+/g, '')).length

type Timed = Pick<LibraryTextCaptionLine, 'start' | 'end' | 'text'>

/**
 * The time span in which each word of a line is spoken. Long words get a larger share of the line's
 * time.
 */
export function wordTimes({ start, end, text }: Timed): [from: number, to: number][] {
  const weights = wordsOf(text).map((word) => letterCount(word) + 1)
  const whole = weights.reduce((sum, weight) => sum + weight, 0)
  let at = start
  return weights.map((weight, index) => {
    const from = at
    at = index === weights.length - 1 ? end : from + ((end - start) * weight) / whole
    return [from, at]
  })
}
