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
import { HEAD_COPY } from './head-copy.ts'

const COPY = HEAD_COPY.confirm

interface DeleteConfirmProps {
  title: string
  open: boolean
  /** True while the server is deleting the chat. */
  busy: boolean
  onOpenChange: (open: boolean) => void
  onConfirm: () => void
}

export const DeleteConfirm = ({
  title,
  open,
  busy,
  onOpenChange,
  onConfirm,
}: DeleteConfirmProps) => (
  <AlertDialog open={open} onOpenChange={(next) => !busy && onOpenChange(next)}>
    <AlertDialogContent>
      <AlertDialogHeader>
        <AlertDialogTitle>{COPY.title(title)}</AlertDialogTitle>
        <AlertDialogDescription>{COPY.body}</AlertDialogDescription>
      </AlertDialogHeader>
      <AlertDialogFooter>
        <AlertDialogCancel disabled={busy}>{COPY.cancel}</AlertDialogCancel>
        <AlertDialogAction
          variant="danger-solid"
          disabled={busy}
          onClick={(event) => {
            // Keeps the dialog open while the chat is being deleted.
            event.preventDefault()
            onConfirm()
          }}
        >
          {COPY.confirm}
        </AlertDialogAction>
      </AlertDialogFooter>
    </AlertDialogContent>
  </AlertDialog>
)
