import bidiFactory from 'bidi-js'

const bidi = bidiFactory()

export type Direction = 'ltr' | 'rtl'

/** Signs such as emoji, which take the direction of what stands around them. */
const LONG_SIGNS = /(?![\p{L}\p{N}])[\u{10000}-\u{10ffff}]/gu

/** The reader takes both halves of a long character for letters. */
const readable = (text: string) => text.replaceAll(LONG_SIGNS, '☆☆')

/**
 * How a browser would order each character of a text: those with an odd level run from the right, and
 * higher ones stand inside a part that runs the other way.
 */
export const levelsOf = (text: string, direction?: Direction) =>
  bidi.getEmbeddingLevels(readable(text), direction).levels

/** As a text of mixed scripts runs: like its first letter. */
export const directionOf = (text: string): Direction =>
  bidi.getEmbeddingLevels(readable(text)).paragraphs[0]?.level === 1 ? 'rtl' : 'ltr'
