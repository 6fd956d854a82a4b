import { useShallow } from 'zustand/react/shallow'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { makeVersion } from '../verdicts/make-version.ts'
import { reviewDesk, useReview } from '../verdicts/review-desk.ts'
import { nextVersion, openNotes } from './picture-notes.ts'

/** The notes that wait in a chat and in its jobs, by their results. */
export function useOpenNotes(chatId: string) {
  const tickets = usePlivan(
    useShallow(({ snapshots }) =>
      Object.values(snapshots).flatMap(({ ticket }) =>
        ticket.id === chatId || ticket.parentId === chatId ? ticket : [],
      ),
    ),
  )
  const tasks = useTaskMockStore((state) => state.tasks)
  return { tickets, open: openNotes(tickets, tasks) }
}

interface MakeVersionButtonProps {
  chatId: string
  size?: 'sm' | 'lg'
  className?: string
}

/** Sends all notes of the chat at once. */
export function MakeVersionButton({ chatId, size = 'sm', className }: MakeVersionButtonProps) {
  const { tickets, open } = useOpenNotes(chatId)
  const isSending = useReview(chatId, ({ judging }) => judging.length > 0)
  const count = open.flatMap(({ notes }) => notes).length
  return (
    count > 0 && (
      <Button
        variant="primary"
        size={size}
        aria-disabled={isSending}
        aria-busy={isSending}
        className={className}
        onClick={() => void makeVersion(reviewDesk(chatId), tickets)}
      >
        {isSending && <Spinner size="sm" tone="current" />}
        {REVIEW_COPY.notes.make(nextVersion(open), count)}
      </Button>
    )
  )
}
