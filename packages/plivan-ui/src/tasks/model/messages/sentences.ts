/** Maps each opening quotation mark to its closing one. */
const QUOTES: Partial<Record<string, string>> = { '"': '"', '“': '”', '„': '“', '«': '»', '‘': '’' }
const LINK_AT = /https?:\/\/\S+/iy
/**
 * Matches a possible end of a sentence: the punctuation, any closing marks and the spaces after
 * them.
 */
const END_AT = /[.!?]["”'’)\]*_]*(?:\s+|$)/y

/**
 * Splits a line into sentences, but never inside a quotation or a web address. Joined together, the
 * sentences give the original line.
 */
export function sentencesOf(line: string): string[] {
  const sentences: string[] = []
  let start = 0
  let at = 0
  let awaited: string | undefined
  while (at < line.length) {
    const mark = line.charAt(at)
    if (awaited !== undefined) {
      if (mark === awaited) awaited = undefined
      at += 1
      continue
    }
    awaited = QUOTES[mark]
    const end = awaited === undefined ? endOf(END_AT, line, at) : null
    if (end !== null) {
      sentences.push(line.slice(start, end))
      start = end
    }
    at = end ?? endOf(LINK_AT, line, at) ?? at + 1
  }
  return start < line.length ? [...sentences, line.slice(start)] : sentences
}

/** The end of the match, if the pattern matches exactly at this position. */
function endOf(pattern: RegExp, line: string, at: number) {
  pattern.lastIndex = at
  return pattern.test(line) ? pattern.lastIndex : null
}
