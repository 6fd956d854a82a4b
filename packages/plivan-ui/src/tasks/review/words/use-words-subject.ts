import { setPinDraft, setTaskEdit, useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import type { ThreadPartProps, WordsSubject } from '../../parts/thread-parts.ts'
import { type WordsTarget, wordsTarget } from '../edits/edit-target.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { declineReasons } from './decline-reasons.ts'

/** The result that the text in the message box is about, or null. */
export function useWordsSubject({ snapshot, roundJobs }: ThreadPartProps): WordsSubject | null {
  const draft = useTaskMockStore((state) => state.draft)
  const editing = useTaskMockStore((state) => state.editing)
  const tickets = roundJobs.flatMap(({ ticket }) => ticket ?? [])
  const target = wordsTarget({ draft, editing }, snapshot, tickets)
  if (!target) return null
  return {
    ...(target.kind === 'review' && { choices: reasonsOf(target) }),
    quoted: target.quoted,
    placeholder: REVIEW_COPY.target[target.kind],
    keepsFiles: target.kind === 'pin',
    onCancel() {
      setPinDraft(null)
      setTaskEdit(null)
    },
  }
}

function reasonsOf({ ticket, variant, reason }: Extract<WordsTarget, { kind: 'review' }>) {
  const edit = { kind: 'review', ticketId: ticket.id, variantId: variant.id } as const
  return {
    options: declineReasons(variant),
    picked: reason,
    onPick: (id: string | undefined) => setTaskEdit({ ...edit, reason: id }),
  }
}
