import { AlertDialogAction } from '../../../kit/layers/alert-dialog.tsx'
import { useLastShown } from '../../../kit/layers/last-shown.ts'
import { QuestionDialog } from '../../../kit/layers/question-dialog.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import type { AdView } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.remove

interface DeleteAdsDialogProps {
  /** The ads to delete; null closes the dialog. */
  ads: readonly AdView[] | null
  /** True while other ads are being deleted. */
  busy: boolean
  onCancel: () => void
  onConfirm: () => void
}

/** Names the ads before they are deleted, and shows which of them are still running. */
export function DeleteAdsDialog({ ads, busy, onCancel, onConfirm }: DeleteAdsDialogProps) {
  const shown = useLastShown(ads) ?? []
  return (
    <QuestionDialog
      open={ads !== null}
      icon="trash"
      title={COPY.title(shown.length)}
      sub={COPY.sub(shown.length)}
      cancel={ARRANGE_COPY.cancel}
      onCancel={onCancel}
      action={
        <AlertDialogAction
          variant="danger-solid"
          disabled={busy}
          aria-busy={busy}
          onClick={onConfirm}
        >
          <Icon name="trash" />
          {COPY.confirm(shown.length)}
        </AlertDialogAction>
      }
    >
      <ul className="flex max-h-60 flex-col gap-2 overflow-y-auto">
        {shown.map(({ id, name, isOn }) => (
          <li key={id} className="flex items-center gap-3 text-14">
            <span className="min-w-0 flex-1 truncate">{name}</span>
            {isOn && <span className="shrink-0 text-12 text-amber-text">{COPY.running}</span>}
          </li>
        ))}
      </ul>
    </QuestionDialog>
  )
}
