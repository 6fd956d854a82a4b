/** The same words, whatever their marks and capitals. */
const wordsOf = (line: string) =>
  line
    .toLowerCase()
    .replace(/[^\p{L}\d]+/gu, ' ')
    .trim()

/**
 * The first lines that were not used yet. When all were, the first ones come again: a repeated line
 * helps more than none.
 */
export function freshLines(candidates: Iterable<string>, count: number, used: string[]) {
  const taken = new Set(used.map(wordsOf))
  const all = [...new Set(candidates)]
  const fresh = all.filter((line) => !taken.has(wordsOf(line)))
  return [...fresh, ...all].slice(0, count)
}

/** Every first part with every second one. Neighbours share neither. */
export function pairsOf(firsts: string[], seconds: string[]) {
  return seconds.flatMap((_, shift) =>
    firsts.map((first, at) => [first, seconds[(at + shift) % seconds.length] ?? ''] as const),
  )
}
