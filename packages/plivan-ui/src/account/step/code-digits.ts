export const CODE_LENGTH = 6

export const digitsOf = (text: string) => text.replace(/\D/g, '')

/** Fills the boxes with one digit each, starting at `from`. Extra digits are dropped. */
export function fillFrom(boxes: readonly string[], from: number, text: string) {
  const digits = digitsOf(text).slice(0, CODE_LENGTH - from)
  return {
    boxes: boxes.map((held, at) => digits[at - from] ?? held),
    /** The box to focus next. */
    next: Math.min(from + digits.length, CODE_LENGTH - 1),
  }
}

/**
 * Handles typing into a box that may hold a digit already: the newest characters count, so a digit
 * that is typed after the held one fills the next box.
 */
export function typedInto(boxes: readonly string[], at: number, value: string) {
  const count = Math.max(1, digitsOf(value).length)
  return fillFrom(boxes, at, value.slice(-count))
}
