import type { ThreadSlots } from '../parts/thread-slots.ts'
import { placeAnswers } from '../results/thread/place-answers.tsx'
import { placeJobResults } from '../results/thread/place-job-results.tsx'
import { GateBar } from '../review/thread/gate-bar.tsx'
import { placeResults } from '../review/thread/place-results.tsx'
import { placeReviewNotes, placeVerdicts } from '../review/thread/place-verdicts.tsx'
import { ReviewPending } from '../review/thread/review-pending.tsx'
import { takeWords } from '../review/words/take-words.ts'
import { useWordsSubject } from '../review/words/use-words-subject.ts'
import { placeRun } from './run/place-run.tsx'

/** Puts the results of a chat and their review into their places. */
export const SLOTS: ThreadSlots = {
  pieces: {
    run: placeRun,
    results: (source) => [
      ...placeResults(source),
      ...placeJobResults(source),
      ...placeAnswers(source),
    ],
    verdicts: placeVerdicts,
    pictureNotes: placeReviewNotes,
  },
  Pending: ReviewPending,
  GateBar,
  useSubject: useWordsSubject,
  takeWords,
}
