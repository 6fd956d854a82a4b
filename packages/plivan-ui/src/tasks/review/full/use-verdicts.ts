import { useResultNotes } from '../notes/use-result-notes.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { dropHeld } from '../verdicts/held-approvals.ts'
import { judge } from '../verdicts/judge.ts'
import { reviewDesk, useReview } from '../verdicts/review-desk.ts'
import { canAskChange, canSkip, categoryOf } from '../verdicts/verdict-rights.ts'

export type Verdicts = ReturnType<typeof useVerdicts>

/** What can be decided on the result that is shown in full. */
export function useVerdicts(
  chatId: string,
  { variant, ticket, waits }: PanelCard,
  disabled: boolean,
) {
  const desk = reviewDesk(chatId)
  const isBusy = useReview(chatId, ({ judging }) => judging.includes(variant.id))
  const chosen = useReview(chatId, ({ categories }) => categories[variant.id] ?? null)
  const { waiting, takesPins } = useResultNotes(variant, ticket)
  const category = categoryOf(variant, chosen)
  const isPending = waits && !disabled && variant.status === 'pending'
  const isOpen = isPending || (waits && !disabled && variant.status === 'failed')
  const needsFirst = category.needs && REVIEW_COPY.refused.category[category.needs]
  const notesFirst = waiting.length > 0 ? REVIEW_COPY.refused.hasNotes(variant.name) : null

  function decide(verdict: 'approve' | 'skip') {
    dropHeld(desk, [variant.id])
    void judge(desk, { verdict, press: verdict }, [variant])
  }
  const canAsk = isOpen && !isBusy && canAskChange(ticket, variant)
  return {
    isPending,
    isBusy,
    category,
    notes: waiting,
    /** Why it cannot be approved yet. */
    first: needsFirst ?? notesFirst,
    canApprove: isPending && !isBusy && !needsFirst && !notesFirst,
    canAsk,
    takesPins: canAsk && takesPins,
    canSkip: isOpen && !isBusy && canSkip(variant),
    approve: () => decide('approve'),
    skip: () => decide('skip'),
    choose: (category: string) =>
      desk.state.setState(({ categories }) => ({
        categories: { ...categories, [variant.id]: category },
        failure: null,
      })),
  }
}
