import { useState } from 'react'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { RecreateForm } from './recreate-form.tsx'
import { REUSE_COPY } from './reuse-copy.ts'
import { useRecreate } from './reused-item.ts'

const COPY = REUSE_COPY.recreate

/** Makes a video of the Library again for another product. */
export function LibraryRecreateDialog() {
  const { item, close } = useRecreate()
  // What was shown last stays in sight while the dialog closes.
  const [shown, setShown] = useState(item)
  if (item && item !== shown) setShown(item)
  return (
    <Dialog open={item !== null} onOpenChange={close}>
      {shown && (
        <DialogContent size="md" data-testid="recreate">
          <DialogHeader>
            <DialogTitle>{COPY.title}</DialogTitle>
            <DialogDescription className="truncate">{COPY.about(shown.name)}</DialogDescription>
          </DialogHeader>
          <RecreateForm key={shown.id} item={shown} onClose={close} />
        </DialogContent>
      )}
    </Dialog>
  )
}
