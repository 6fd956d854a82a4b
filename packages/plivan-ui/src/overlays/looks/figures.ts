import { rewriteMoney } from '@plivan/contract/money.ts'
import type { DesignWords } from '../entry/layer.ts'

/** A no-break space. */
export const BOUND = '\u00a0'

/** The space in "50 %" and in "1 299". */
const BLANKS = /(?<=\d)\s+(?=[%‰°](?![\p{L}\d]))|(?<=\d)\s(?=\d{3}(?!\d))/gu

/** A currency in words may go on the next line, as in "5 krone". */
const WORD = /\p{L}{4}/u

/** Keeps prices and percentages on one line, as a number means nothing without its sign. */
export const bindFigures = (text: string) =>
  rewriteMoney(text, ({ written }) =>
    WORD.test(written) ? written : written.replaceAll(/\s+/g, BOUND),
  ).replaceAll(BLANKS, BOUND)

/** The words of a text after `bindFigures`. A price counts as one word. */
export const wordsOf = (text: string) => text.split(/[^\S\u00a0\u202f]+/).filter(Boolean)

export const bindAllFigures = (words: DesignWords): DesignWords =>
  Object.fromEntries(Object.entries(words).map(([key, text]) => [key, bindFigures(text ?? '')]))
