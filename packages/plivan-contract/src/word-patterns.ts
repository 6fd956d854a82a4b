/** Any of these, as a part of a pattern: "lake, sea" finds either. */
export const anyOf = (words: string) => `(?:${words.replaceAll(', ', '|')})`

/** Behind it the sentence ends, also with its line, pauses, or goes on with one of these words. */
export const endOr = (words: string) => String.raw`(?=\s*(?:\n|$)|[^\w’'\s-]|\s+${anyOf(words)}\b)`

/** Finds any of these words or phrases, whole and in any case. */
export const says = (words: string) => new RegExp(String.raw`\b${anyOf(words)}\b`, 'i')

/** As a part of a pattern, a text with brackets or dots means itself. */
export const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
