import { rewriteMoney } from '@plivan/contract/money.ts'
import type { DesignWords } from '../entry/layer.ts'

/** Keeps what stands on either side of it on one line. */
export const BOUND = '\u00a0'

/** "50 %" and "1 299" */
const BLANKS = /(?<=\d)\s+(?=[%‰°](?![\p{L}\d]))|(?<=\d)\s(?=\d{3}(?!\d))/gu

/** "5 krone" may stand on two lines. */
const WORD = /\p{L}{4}/u

/** A price or a share says nothing any more when its sign stands on another line. */
export const withFigures = (text: string) =>
  rewriteMoney(text, ({ written }) =>
    WORD.test(written) ? written : written.replaceAll(/\s+/g, BOUND),
  ).replaceAll(BLANKS, BOUND)

/** The words of a text that was bound so. A price is one of them. */
export const wordsOf = (text: string) => text.split(/[^\S\u00a0\u202f]+/).filter(Boolean)

export const figuresWhole = (words: DesignWords): DesignWords =>
  Object.fromEntries(Object.entries(words).map(([key, text]) => [key, withFigures(text ?? '')]))
