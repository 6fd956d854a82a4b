import type { LibraryItem } from '@plivan/contract/records/library.ts'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
  focusDialog,
} from '../../kit/layers/dialog.tsx'
import { PickerBody } from '../picker/picker-body.tsx'
import { PICKER_COPY as COPY } from '../picker/picker-copy.ts'

interface LibraryPickerDialogProps {
  open: boolean
  onClose: () => void
  /**
   * Called with the items in the order in which they were picked. The dialog closes if the result
   * is true.
   */
  onPick: (items: readonly LibraryItem[]) => Promise<boolean>
  /** Whether an item is already used where the picked ones will be added. */
  isHere?: (item: LibraryItem) => boolean
}

/** Lets another page pick creatives from the whole Library. */
export const LibraryPickerDialog = ({ open, onClose, ...body }: LibraryPickerDialogProps) => (
  <Dialog open={open} onOpenChange={onClose}>
    <DialogContent size="xl" onOpenAutoFocus={focusDialog} data-testid="library-picker">
      <DialogHeader>
        <DialogTitle>{COPY.title}</DialogTitle>
        <DialogDescription>{COPY.sub}</DialogDescription>
      </DialogHeader>
      <PickerBody {...body} onClose={onClose} />
    </DialogContent>
  </Dialog>
)
