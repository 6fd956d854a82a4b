import { setPinDraft, setTaskEdit, useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import type { ThreadPartProps, WordsSubject } from '../../parts/thread-slots.ts'
import { wordsTarget } from '../edits/edit-target.ts'
import { quotedResult } from '../edits/quoted-results.ts'
import { REVIEW_COPY } from '../review-copy.ts'

/** The result that the words in the message box are about, or null. */
export function useWordsSubject({ snapshot, roundJobs }: ThreadPartProps): WordsSubject | null {
  const draft = useTaskMockStore((state) => state.draft)
  const editing = useTaskMockStore((state) => state.editing)
  const tickets = roundJobs.flatMap(({ ticket }) => ticket ?? [])
  const target = wordsTarget({ draft, editing }, snapshot, tickets)
  if (!target) return null
  return {
    quoted: quotedResult(target.variant),
    placeholder: REVIEW_COPY.target[target.kind],
    onCancel() {
      setPinDraft(null)
      setTaskEdit(null)
    },
  }
}
