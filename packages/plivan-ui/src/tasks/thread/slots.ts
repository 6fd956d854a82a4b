import type { ThreadSlots } from '../parts/thread-slots.ts'
import { GateBar } from '../review/thread/gate-bar.tsx'
import { placeJobResults } from '../review/thread/place-job-results.tsx'
import { placeResults } from '../review/thread/place-results.tsx'
import { placeReviewNotes, placeVerdicts } from '../review/thread/place-verdicts.tsx'
import { ReviewPending } from '../review/thread/review-pending.tsx'
import { takeWords } from '../review/words/take-words.ts'
import { useWordsSubject } from '../review/words/use-words-subject.ts'

const nothing = () => []

/** Puts the results of a chat and their review into their places. */
export const SLOTS: ThreadSlots = {
  pieces: {
    run: nothing,
    results: (source) => [...placeResults(source), ...placeJobResults(source)],
    verdicts: placeVerdicts,
    pictureNotes: placeReviewNotes,
  },
  Pending: ReviewPending,
  GateBar,
  useSubject: useWordsSubject,
  takeWords,
}
