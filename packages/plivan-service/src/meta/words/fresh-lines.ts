/** Ignores punctuation and capitals when lines are compared. */
const wordsOf = (line: string) =>
  line
    .toLowerCase()
    .replace(/[^\p{L}\d]+/gu, ' ')
    .trim()

/**
 * Returns the first lines that have not been used yet. If there are too few, used lines are added,
 * because a repeated line is better than none.
 */
export function freshLines(candidates: Iterable<string>, count: number, used: string[]) {
  const taken = new Set(used.map(wordsOf))
  const all = [...new Set(candidates)]
  const fresh = all.filter((line) => !taken.has(wordsOf(line)))
  return [...fresh, ...all].slice(0, count)
}

/** Combines every first part with every second part. Neighbouring pairs have no part in common. */
export function pairsOf(firsts: string[], seconds: string[]) {
  return seconds.flatMap((_, shift) =>
    firsts.map((first, at) => [first, seconds[(at + shift) % seconds.length] ?? ''] as const),
  )
}
