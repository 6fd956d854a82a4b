import { useState } from 'react'
import { currentPath } from '../../core/analytics/track.ts'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import {
  AlertDialog,
  AlertDialogAction,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogHeader,
  AlertDialogTitle,
} from '../../kit/layers/alert-dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from './show-result.ts'

interface DeleteDialogProps<Thing> {
  /** What to delete. The dialog is open while this is not null. */
  thing: Thing | null
  copy: {
    title: (name: string) => string
    body: string
    cancel: string
    confirm: string
    deleting: string
    done: (name: string) => string
    failed: (reason: string) => string
  }
  /** The source under which a failure is reported. */
  source: string
  remove: (id: string) => Promise<void>
  onClose: () => void
  onDeleted?: (() => void) | undefined
}

/** Deletes a named thing once the operator has confirmed it. Stays open if that fails. */
export function DeleteDialog<Thing extends { id: string; name: string }>({
  thing,
  copy,
  source,
  remove,
  onClose,
  onDeleted,
}: DeleteDialogProps<Thing>) {
  const [deleting, setDeleting] = useState(false)
  const shown = useLastShown(thing)

  async function confirm({ id, name }: Thing) {
    setDeleting(true)
    const from = currentPath()
    try {
      await remove(id)
      toast.success(copy.done(name))
      onClose()
      // An operator who has gone to another page in the meantime stays there.
      if (currentPath() === from) onDeleted?.()
    } catch (error) {
      showFailure(error, source, copy.failed)
    }
    setDeleting(false)
  }

  return (
    <AlertDialog open={thing !== null} onOpenChange={(open) => !open && !deleting && onClose()}>
      {shown && (
        <AlertDialogContent>
          <AlertDialogHeader>
            <AlertDialogTitle className="wrap-anywhere">{copy.title(shown.name)}</AlertDialogTitle>
            <AlertDialogDescription>{copy.body}</AlertDialogDescription>
          </AlertDialogHeader>
          <AlertDialogFooter>
            <AlertDialogCancel disabled={deleting}>{copy.cancel}</AlertDialogCancel>
            <AlertDialogAction
              variant="danger-solid"
              disabled={deleting}
              onClick={(event) => {
                // The dialog closes after the deletion, not on this click.
                event.preventDefault()
                if (!deleting) void confirm(shown)
              }}
            >
              <LoadingButton isLoading={deleting} loadingText={copy.deleting}>
                {copy.confirm}
              </LoadingButton>
            </AlertDialogAction>
          </AlertDialogFooter>
        </AlertDialogContent>
      )}
    </AlertDialog>
  )
}
