import {
  AlertDialog,
  AlertDialogAction,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogHeader,
  AlertDialogTitle,
} from '../../../kit/layers/alert-dialog.tsx'
import type { archiveStops } from '../../../work/archive/archive-actions.ts'

const COPY = {
  review: {
    title: 'Archive it before you have reviewed it?',
    body: 'What waits for your review stays as it is until you restore the chat.',
  },
  working: {
    title: 'Archive it while it is being made?',
    body: 'What has begun may go on and be paid for. Stop it first if you no longer want it.',
  },
  cancel: 'Keep it here',
  confirm: 'Archive',
}

interface ArchiveConfirmProps {
  /** What is unfinished in the chat, or null while the dialog is closed. */
  stop: ReturnType<typeof archiveStops>
  onCancel: () => void
  onConfirm: () => void
}

/** Asks before archiving a chat in which something is not finished. */
export const ArchiveConfirm = ({ stop, onCancel, onConfirm }: ArchiveConfirmProps) =>
  stop && (
    <AlertDialog open onOpenChange={onCancel}>
      <AlertDialogContent>
        <AlertDialogHeader>
          <AlertDialogTitle>{COPY[stop].title}</AlertDialogTitle>
          <AlertDialogDescription>{COPY[stop].body}</AlertDialogDescription>
        </AlertDialogHeader>
        <AlertDialogFooter>
          <AlertDialogCancel>{COPY.cancel}</AlertDialogCancel>
          <AlertDialogAction onClick={onConfirm}>{COPY.confirm}</AlertDialogAction>
        </AlertDialogFooter>
      </AlertDialogContent>
    </AlertDialog>
  )
