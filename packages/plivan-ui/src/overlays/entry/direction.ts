import bidiFactory from 'bidi-js'

const bidi = bidiFactory()

export type Direction = 'ltr' | 'rtl'

/** Emoji and similar symbols, which take the direction of the text around them. */
const LONG_SIGNS = /(?![\p{L}\p{N}])[\u{10000}-\u{10ffff}]/gu

/**
 * `bidi-js` treats each half of such a symbol as a letter, so both halves are replaced with a
 * neutral character.
 */
const readable = (text: string) => text.replaceAll(LONG_SIGNS, '☆☆')

/**
 * The bidi level of each character, as a browser computes it. Odd levels run from right to left;
 * higher levels are nested in text of the other direction.
 */
export const bidiLevels = (text: string, direction?: Direction) =>
  bidi.getEmbeddingLevels(readable(text), direction).levels

/** The direction of a text. In mixed scripts, the first letter decides. */
export const directionOf = (text: string): Direction =>
  bidi.getEmbeddingLevels(readable(text)).paragraphs[0]?.level === 1 ? 'rtl' : 'ltr'
