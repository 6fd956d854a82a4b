const CLAUDE_LIMIT = /\bclaude\b.*?\blimit\b(?:.*?\bresets?(?: at)? ([^.\n]+))?/i

/** The services that a failure may name. */
const SERVICES: [RegExp, string][] = [
  [/\bclaude\b/i, 'Claude'],
  [/\b(?:meta|facebook|instagram)\b/i, 'Meta'],
  [/\b(?:product|shop) page\b/i, 'Product page'],
  [/\b(?:timed? ?out|network|connection)\b/i, 'Connection'],
]

/** A short tag for failure texts, such as "Meta", or null. */
export function issueTag(texts: readonly (string | null | undefined)[]) {
  const text = texts.filter((part) => typeof part === 'string').join('\n')
  const limit = CLAUDE_LIMIT.exec(text)
  if (limit) {
    const resets = limit[1]?.trim()
    return resets ? `Claude limit, resets at ${resets}` : 'Claude limit'
  }
  return SERVICES.find(([pattern]) => pattern.test(text))?.[1] ?? null
}
