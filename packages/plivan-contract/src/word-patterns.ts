/** Part of a pattern that matches any of the words: "lake, sea" finds either. */
export const anyOf = (words: string) => `(?:${words.replaceAll(', ', '|')})`

/**
 * Part of a pattern that matches where a sentence ends, pauses or continues with one of these
 * words.
 */
export const endOr = (words: string) => String.raw`(?=\s*(?:\n|$)|[^\w’'\s-]|\s+${anyOf(words)}\b)`

/** Finds any of these words or phrases, whole and in any case. */
export const says = (words: string) => new RegExp(String.raw`\b${anyOf(words)}\b`, 'i')

/** Escapes the characters of a text that have a special meaning in a pattern. */
export const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
