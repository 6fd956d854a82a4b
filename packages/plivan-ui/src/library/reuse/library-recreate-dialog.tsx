import { useLastShown } from '../../kit/layers/last-shown.ts'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { RecreateForm } from './recreate-form.tsx'
import { REUSE_COPY } from './reuse-copy.ts'
import { useRecreate } from './reused-item.ts'

const COPY = REUSE_COPY.recreate

/** Recreates a video from the Library for another product. */
export function LibraryRecreateDialog() {
  const { item, close } = useRecreate()
  const shown = useLastShown(item)
  return (
    shown && (
      <TitledDialog
        open={item !== null}
        onClose={close}
        size="md"
        data-testid="recreate"
        title={COPY.title}
        sub={
          <span className="block truncate">
            {shown.textVersion ? COPY.aboutEdited(shown.name) : COPY.about(shown.name)}
          </span>
        }
      >
        <RecreateForm key={shown.id} item={shown} onStarted={close} />
      </TitledDialog>
    )
  )
}
