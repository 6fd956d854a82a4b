import { focusTextArea } from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { EditDialog } from './edit-dialog.tsx'
import { REUSE_COPY } from './reuse-copy.ts'
import { useLibraryEdit } from './reused-item.ts'

const COPY = REUSE_COPY.edit

/** Requests a new version of a video or picture from the Library. */
export function LibraryEditDialog() {
  const { item, close } = useLibraryEdit()
  const shown = useLastShown(item)
  return (
    shown && (
      <TitledDialog
        open={item !== null}
        onClose={close}
        size="lg"
        data-testid="library-edit"
        onOpenAutoFocus={focusTextArea}
        title={COPY.title}
        sub={<span className="block truncate">{COPY.about(shown.name)}</span>}
      >
        <EditDialog key={shown.id} item={shown} onStarted={close} />
      </TitledDialog>
    )
  )
}
