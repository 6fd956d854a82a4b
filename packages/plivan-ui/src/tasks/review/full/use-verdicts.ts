import { setTaskEdit } from '../../../work/record/task-mock-store.ts'
import { useNoteWords } from '../notes/note-words.ts'
import { useResultNotes } from '../notes/use-result-notes.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { dropHeld, mayApprove } from '../verdicts/held-approvals.ts'
import { judge } from '../verdicts/judge.ts'
import { keepVersion, reviewDesk, useReview } from '../verdicts/review-desk.ts'
import { verdictsOf } from './verdicts-of.ts'

export type Verdicts = ReturnType<typeof useVerdicts>

/**
 * The decisions available for the result that is open in full screen. `isNoting` is true while the
 * text field of a new note is open.
 */
export function useVerdicts(chatId: string, card: PanelCard, disabled: boolean, isNoting: boolean) {
  const { variant, ticket } = card
  const desk = reviewDesk(chatId)
  const isBusy = useReview(chatId, ({ judging }) => judging.includes(variant.id))
  const chosen = useReview(chatId, ({ categories }) => categories[variant.id] ?? null)
  const { waiting, from, takesPins, isEdited } = useResultNotes(variant, ticket)
  const [words] = useNoteWords(variant.id)
  const isWriting = isNoting && words.trim() !== ''
  const hasNotes = waiting.length > 0 || isWriting
  const verdicts = verdictsOf(card, { disabled, isBusy, isEdited, hasNotes, chosen })

  function decide(verdict: 'approve' | 'skip') {
    // The button keeps the focus, so a second Enter would send the verdict again.
    if (desk.state.getState().judging.includes(variant.id)) return
    if (verdict === 'approve' && !mayApprove(desk, variant)) return
    dropHeld(desk, [variant.id])
    void judge(desk, { verdict, press: verdict }, [variant])
  }
  return {
    ...verdicts,
    isBusy,
    isEdited: isEdited && verdicts.isChangeable,
    notes: waiting,
    notesFrom: from,
    /** Whether another note is being written. */
    isWriting,
    takesPins: verdicts.isChangeable && takesPins,
    approve: () => decide('approve'),
    skip: () => decide('skip'),
    stopEditing: () => setTaskEdit(null),
    choose: (category: string) => {
      // Otherwise the approval could be sent while the new category is still being typed.
      dropHeld(desk, [variant.id])
      desk.state.setState(({ categories }) => ({
        categories: { ...categories, [variant.id]: category },
        failure: null,
      }))
    },
    keepVersion: (version: number) => keepVersion(desk, variant, version),
  }
}
