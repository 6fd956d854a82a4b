import { GENERATING_COPY } from '../../work/jobs/generating-copy.ts'
import type { useGeneratingCounts } from '../../work/jobs/generating-counts.ts'

type Counts = ReturnType<typeof useGeneratingCounts>

/** The counts in their order. When room is short, the one with the lowest rank is dropped first. */
const PARTS = [
  { id: 'generating', count: 'generating', word: 'generating', rank: 0, width: 89 },
  { id: 'answer', count: 'toAnswer', word: 'to answer', rank: 3, width: 78 },
  { id: 'review', count: 'toReview', word: 'to review', rank: 1, width: 74 },
  { id: 'failed', count: 'failed', word: 'failed', rank: 2, width: 51 },
] as const

/** In px, like the widths above, which are those of a mark, its word and the spaces between. */
const DIGIT = 8.4
const GAP = 10
const ENDS = 20

/** Gives the counts above zero, each with whether a pill of `room` px can show it. */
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
