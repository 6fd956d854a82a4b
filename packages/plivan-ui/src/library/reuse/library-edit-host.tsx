import { useState } from 'react'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { EditForm } from './edit-form.tsx'
import { REUSE_COPY } from './reuse-copy.ts'
import { useLibraryEdit } from './reused-item.ts'

const COPY = REUSE_COPY.edit

/** Asks for a new version of a video or picture of the Library. */
export function LibraryEditHost() {
  const { item, close } = useLibraryEdit()
  // What was shown last stays in sight while the dialog closes.
  const [shown, setShown] = useState(item)
  if (item && item !== shown) setShown(item)
  return (
    <Dialog open={item !== null} onOpenChange={close}>
      {shown && (
        <DialogContent size="lg" data-testid="library-edit">
          <DialogHeader>
            <DialogTitle>{COPY.title}</DialogTitle>
            <DialogDescription className="truncate">{COPY.about(shown.name)}</DialogDescription>
          </DialogHeader>
          <EditForm key={shown.id} item={shown} onClose={close} />
        </DialogContent>
      )}
    </Dialog>
  )
}
