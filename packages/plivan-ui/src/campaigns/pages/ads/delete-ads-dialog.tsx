import { AlertDialogAction } from '../../../kit/layers/alert-dialog.tsx'
import { QuestionDialog } from '../../../kit/layers/question-dialog.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import type { AdView } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.remove

interface DeleteAdsDialogProps {
  /** The ads to delete; none closes the dialog. */
  ads: readonly AdView[]
  onCancel: () => void
  onConfirm: () => void
}

/** Names the ads before they are deleted, and says which of them still run. */
export const DeleteAdsDialog = ({ ads, onCancel, onConfirm }: DeleteAdsDialogProps) => (
  <QuestionDialog
    open={ads.length > 0}
    icon="trash"
    title={COPY.title(ads.length)}
    sub={COPY.sub(ads.length)}
    cancel={ARRANGE_COPY.cancel}
    onCancel={onCancel}
    action={
      <AlertDialogAction variant="danger-solid" onClick={onConfirm}>
        <Icon name="trash" />
        {COPY.confirm(ads.length)}
      </AlertDialogAction>
    }
  >
    <ul className="flex max-h-60 flex-col gap-2 overflow-y-auto">
      {ads.map(({ id, name, isOn }) => (
        <li key={id} className="flex items-center gap-3 text-14">
          <span className="min-w-0 flex-1 truncate">{name}</span>
          {isOn && <span className="shrink-0 text-12 text-amber-text">{COPY.running}</span>}
        </li>
      ))}
    </ul>
  </QuestionDialog>
)
