export const CODE_LENGTH = 6

export const digitsOf = (text: string) => text.replace(/\D/g, '')

/** Writes digits one a box from a box onward; what does not fit is dropped. */
export function fillFrom(boxes: readonly string[], from: number, text: string) {
  const digits = digitsOf(text).slice(0, CODE_LENGTH - from)
  return {
    boxes: boxes.map((held, at) => digits[at - from] ?? held),
    /** The box that waits next. */
    next: Math.min(from + digits.length, CODE_LENGTH - 1),
  }
}

/**
 * What was typed into a box that may have held a digit: the newest characters count, so a digit
 * after the held one goes on into the next box.
 */
export function typedInto(boxes: readonly string[], at: number, value: string) {
  const count = Math.max(1, digitsOf(value).length)
  return fillFrom(boxes, at, value.slice(-count))
}
