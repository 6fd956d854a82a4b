import bidiFactory from 'bidi-js'

const bidi = bidiFactory()

export type Direction = 'ltr' | 'rtl'

/** Emoji and similar signs, which take the direction of the text around them. */
const LONG_SIGNS = /(?![\p{L}\p{N}])[\u{10000}-\u{10ffff}]/gu

/**
 * `bidi-js` takes each half of such a sign for a letter, so both are replaced by a neutral
 * character.
 */
const readable = (text: string) => text.replaceAll(LONG_SIGNS, '☆☆')

/**
 * The bidi level of each character, as in a browser. Odd levels run from right to left, and higher
 * levels are nested in a part that runs the other way.
 */
export const bidiLevels = (text: string, direction?: Direction) =>
  bidi.getEmbeddingLevels(readable(text), direction).levels

/** The direction of a text. If it mixes scripts, the first letter decides. */
export const directionOf = (text: string): Direction =>
  bidi.getEmbeddingLevels(readable(text)).paragraphs[0]?.level === 1 ? 'rtl' : 'ltr'
