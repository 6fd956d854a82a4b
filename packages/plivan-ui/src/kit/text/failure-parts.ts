interface FailureIssue {
  /** The field, such as `items[0].title`. */
  path: string
  words: string
}

interface FoldedIssue {
  paths: string[]
  words: string
}

/** Splits an error message from the server into the parts that are shown. */
export function splitFailure(text: string) {
  const { head, details } = cutDetails(text)
  const issues = failureIssues(head)
  return { summary: issues[0]?.words ?? head, issues, details }
}

export const failureSummary = (text: string) => splitFailure(text).summary

/** The patterns at which technical details begin, and whether the matched text is dropped. */
const DETAILS_MARKS = [
  { mark: /\s+Details:\s+/, dropped: true },
  /** The first line of a stack trace. */
  { mark: /\n\s+at\s+\S/, dropped: false },
  { mark: /\s*\[\d{4}-\d{2}-\d{2}T\d{2}:\d{2}/, dropped: false },
]

export function cutDetails(text: string) {
  const [first] = DETAILS_MARKS.flatMap(({ mark, dropped }) => {
    const found = mark.exec(text)
    return found ? [{ from: found.index, to: found.index + (dropped ? found[0].length : 0) }] : []
  }).sort((a, b) => a.from - b.from)
  if (!first) return { head: text.trim(), details: null }
  return { head: text.slice(0, first.from).trim(), details: text.slice(first.to).trim() || null }
}

/** A dotted or indexed field path with a colon. A single word with a colon is ordinary text. */
const ISSUE_HEAD = /(?:^|\s)([a-z_][\w-]*(?:\.[\w-]+|\[\d+\])+):\s+/gi

export function failureIssues(text: string): FailureIssue[] {
  const heads = [...text.matchAll(ISSUE_HEAD)]
  if (text.slice(0, heads[0]?.index).trim()) return []
  return heads.map((head, index) => ({
    path: head[1] ?? '',
    words: text.slice(head.index + head[0].length, heads[index + 1]?.index).trim(),
  }))
}

/** Groups fields that have the same problem. */
export function foldIssues(issues: FailureIssue[]): FoldedIssue[] {
  const folded = new Map<string, FoldedIssue>()
  for (const { path, words } of issues) {
    const key = words.replace(/\s+/g, ' ').trim()
    const known = folded.get(key)
    if (known) known.paths.push(path)
    else folded.set(key, { paths: [path], words })
  }
  return [...folded.values()]
}
