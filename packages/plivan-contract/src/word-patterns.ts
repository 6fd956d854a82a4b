/** Any of these, as a part of a pattern: "lake, sea" finds either. */
export const anyOf = (words: string) => `(?:${words.replaceAll(', ', '|')})`

/** Behind it the sentence ends, also with its line, pauses, or goes on with one of these words. */
export const endOr = (words: string) => String.raw`(?=\s*(?:\n|$)|[^\w’'\s-]|\s+${anyOf(words)}\b)`

/** Finds any of these words or phrases, whole and in any case. */
export const says = (words: string) => new RegExp(String.raw`\b${anyOf(words)}\b`, 'i')

/** What the first pattern that fits has captured. */
export const firstNamed = (patterns: readonly RegExp[], text: string) =>
  patterns.map((pattern) => pattern.exec(text)?.[1]).find(Boolean)

/** As a part of a pattern, a text with brackets or dots means itself. */
export const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
