import { AlertDialogAction } from '../../../kit/layers/alert-dialog.tsx'
import { useLastShown } from '../../../kit/layers/last-shown.ts'
import { QuestionDialog } from '../../../kit/layers/question-dialog.tsx'
import type { LinkIssue } from '../../checks/check-links.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'

const COPY = PUBLISH_COPY.confirm

export interface OpenIssue {
  row: PendingEntry
  issue: LinkIssue
}

interface LinksConfirmDialogProps {
  /** Null closes the dialog. */
  asking: readonly OpenIssue[] | null
  onCancel: () => void
  onConfirm: () => void
}

/** Asks for confirmation before ads with questionable links are published. */
export function LinksConfirmDialog({ asking, onCancel, onConfirm }: LinksConfirmDialogProps) {
  const shown = useLastShown(asking)
  return (
    <QuestionDialog
      open={asking !== null}
      icon="alert"
      title={COPY.title}
      sub={COPY.sub(shown?.length ?? 0)}
      cancel={COPY.cancel}
      onCancel={onCancel}
      action={<AlertDialogAction onClick={onConfirm}>{COPY.publish}</AlertDialogAction>}
    >
      <ul className="flex max-h-72 flex-col gap-3 overflow-y-auto">
        {shown?.map(({ row, issue }) => (
          <li key={`${row.id} ${issue.kind} ${issue.field} ${issue.found}`} className="text-13">
            <span className="block text-12 text-ink-3">{row.name}</span>
            {issue.message}
          </li>
        ))}
      </ul>
    </QuestionDialog>
  )
}
