import { GENERATING_COPY } from '../../work/jobs/generating-copy.ts'
import type { useGeneratingCounts } from '../../work/jobs/generating-counts.ts'

type Counts = ReturnType<typeof useGeneratingCounts>

/** The counts in display order. When room is short, the one with the lowest rank is dropped first. */
const PARTS = [
  { id: 'generating', count: 'generating', word: 'generating', rank: 0, width: 89 },
  { id: 'answer', count: 'toAnswer', word: 'to answer', rank: 3, width: 78 },
  { id: 'review', count: 'toReview', word: 'to review', rank: 1, width: 74 },
  { id: 'failed', count: 'failed', word: 'failed', rank: 2, width: 51 },
] as const

/** In px, like the widths above, which include the mark, the word and the gaps between them. */
const DIGIT = 8.4
const GAP = 10
const ENDS = 20

/** Returns the counts above zero, and for each whether it fits into a pill of `room` px. */
export function pillParts(counts: Counts, room: number) {
  const parts = PARTS.flatMap(({ count: key, ...part }) =>
    counts[key] > 0 ? { ...part, count: counts[key], title: GENERATING_COPY.counted[key] } : [],
  )
  return parts.map(({ id, word, title, rank, count }) => {
    const widthOfStaying = parts
      .filter((other) => other.rank >= rank)
      .reduce((sum, { width, count }) => sum + width + DIGIT * String(count).length + GAP, -GAP)
    return { id, word, title, count, fits: ENDS + widthOfStaying <= room }
  })
}
