import type { DesignWords } from '../entry/layer.ts'

/** Keeps what stands on either side of it on one line. */
export const BOUND = '\u00a0'

const CURRENCY = String.raw`(?:\p{L}{0,2}\p{Sc}|AUD|CAD|CHF|CZK|DKK|EUR|GBP|HUF|NOK|PLN|SEK|USD|kr|zł|Kč|Ft|lei)`
const BLANKS = [
  // "1.299,00 €" and "50 %"
  new RegExp(String.raw`(?<=\d)\s+(?=(?:${CURRENCY}|[%‰°])(?![\p{L}\d]))`, 'giu'),
  // "CHF 49", but not the second blank of "2 € 10 pieces"
  new RegExp(String.raw`(?<=(?<![\p{L}\d]|\d\s)${CURRENCY})\s+(?=\d)`, 'giu'),
  // "1 299"
  /(?<=\d)\s(?=\d{3}(?!\d))/g,
]

/** A price or a share says nothing any more when its sign stands on another line. */
export const withFigures = (text: string) =>
  BLANKS.reduce((bound, blank) => bound.replaceAll(blank, BOUND), text)

/** The words of a text that was bound so. A price is one of them. */
export const wordsOf = (text: string) => text.split(/[^\S\u00a0\u202f]+/).filter(Boolean)

export const figuresWhole = (words: DesignWords): DesignWords =>
  Object.fromEntries(Object.entries(words).map(([key, text]) => [key, withFigures(text ?? '')]))
