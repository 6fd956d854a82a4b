import { Button } from '../../kit/buttons/button.tsx'
import {
  AlertDialog,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogDescription,
  AlertDialogHeader,
  AlertDialogTitle,
} from '../../kit/layers/alert-dialog.tsx'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'

const COPY = TEXT_EDITOR_COPY.leave

interface LeaveDialogProps {
  open: boolean
  /** The label of the save button. */
  save: string
  onStay: () => void
  onLeave: () => void
  onSave: () => void
}

/** Asks before changes are lost. Escape stays in the editor. */
export const LeaveDialog = ({ open, save, onStay, onLeave, onSave }: LeaveDialogProps) => (
  <AlertDialog open={open} onOpenChange={(next) => !next && onStay()}>
    <AlertDialogContent>
      <AlertDialogHeader>
        <AlertDialogTitle>{COPY.title}</AlertDialogTitle>
        <AlertDialogDescription>{COPY.text}</AlertDialogDescription>
      </AlertDialogHeader>
      <div className="flex items-center gap-2">
        <Button variant="ghost" onClick={onLeave} className="mr-auto -ml-4">
          {COPY.leave}
        </Button>
        <AlertDialogCancel variant="secondary">{COPY.stay}</AlertDialogCancel>
        <Button variant="primary" onClick={onSave}>
          {save}
        </Button>
      </div>
    </AlertDialogContent>
  </AlertDialog>
)
