import { rewriteMoney } from '@plivan/contract/money.ts'
import type { DesignWords } from '../entry/layer.ts'

/** A non-breaking space. */
export const BOUND = '\u00a0'

/** The spaces in "50 %" and "1 299". */
const BLANKS = /(?<=\d)\s+(?=[%‰°](?![\p{L}\d]))|(?<=\d)\s(?=\d{3}(?!\d))/gu

/** A currency written as a word may wrap to the next line, as in "5 krone". */
const WORD = /\p{L}{4}/u

/** Keeps prices and percentages on one line, so that no number is separated from its sign. */
export const bindFigures = (text: string) =>
  rewriteMoney(text, ({ written }) =>
    WORD.test(written) ? written : written.replaceAll(/\s+/g, BOUND),
  ).replaceAll(BLANKS, BOUND)

/** Splits a text that `bindFigures` has processed into words. A price counts as one word. */
export const wordsOf = (text: string) => text.split(/[^\S\u00a0\u202f]+/).filter(Boolean)

export const bindAllFigures = (words: DesignWords): DesignWords =>
  Object.fromEntries(Object.entries(words).map(([key, text]) => [key, bindFigures(text ?? '')]))
