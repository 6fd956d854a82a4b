import { num } from './figures.ts'

/** A number with its noun: "1 sale", "1,200 sales". */
export const plural = (n: number, word: string) => `${num(n)} ${unitWord(word, n)}`

/** The same as `plural`, with the noun first. */
export const countWords = (kind: string, n: number) => plural(n, kind)

/** The noun alone: "sale" for 1, "sales" for any other number. */
export const unitWord = (kind: string, n: number) => (n === 1 ? kind : `${kind}s`)

/**
 * Returns the number in a pattern's match if it counts things, as in "3 short videos". Null for
 * "the Christmas 2026 video" and "the No. 9 video".
 */
export function matchedCount([words, number]: readonly string[]) {
  const count = Number(number)
  const isCount = count === 1 || (count > 1 && count < 100 && /s$/i.test(words ?? ''))
  return isCount ? count : null
}

/** An ordinal number: "1st", "22nd", "113th". */
export function ordinal(n: number) {
  const isTeen = n % 100 >= 11 && n % 100 <= 13
  const ending = isTeen ? 'th' : (['th', 'st', 'nd', 'rd'][n % 10] ?? 'th')
  return `${n}${ending}`
}

export const queuePlace = (position: number) => `${ordinal(position)} in line`

/** The text, or "-" if there is nothing to show. */
export const dashUnless = (value: string, ok: boolean) => (ok ? value : '-')

/** Pads a number to two digits: "09", "12". */
export const pad2 = (n: number) => (n < 10 ? `0${n}` : `${n}`)
