import {
  AlertDialog,
  AlertDialogAction,
  AlertDialogCancel,
  AlertDialogContent,
  AlertDialogDescription,
  AlertDialogFooter,
  AlertDialogHeader,
  AlertDialogMedia,
  AlertDialogTitle,
} from '../../kit/alert-dialog.tsx'
import { Icon } from '../../kit/icon.tsx'
import type { AdView } from '../state/campaigns-data.ts'
import { ARRANGE_COPY } from './arrange-copy.ts'

const COPY = ARRANGE_COPY.remove

interface DeleteAdsDialogProps {
  /** The ads to delete; none closes the dialog. */
  ads: readonly AdView[]
  onCancel: () => void
  onConfirm: () => void
}

/** Names the ads before they are deleted, and says which of them still run. */
export const DeleteAdsDialog = ({ ads, onCancel, onConfirm }: DeleteAdsDialogProps) => (
  <AlertDialog open={ads.length > 0} onOpenChange={(open) => !open && onCancel()}>
    <AlertDialogContent>
      <AlertDialogHeader>
        <AlertDialogMedia>
          <Icon name="trash" />
        </AlertDialogMedia>
        <AlertDialogTitle>{COPY.title(ads.length)}</AlertDialogTitle>
        <AlertDialogDescription>{COPY.sub(ads.length)}</AlertDialogDescription>
      </AlertDialogHeader>
      <ul className="flex max-h-60 flex-col gap-2 overflow-y-auto">
        {ads.map(({ id, name, isOn }) => (
          <li key={id} className="flex items-center gap-3 text-14">
            <span className="min-w-0 flex-1 truncate">{name}</span>
            {isOn && <span className="shrink-0 text-12 text-amber-text">{COPY.running}</span>}
          </li>
        ))}
      </ul>
      <AlertDialogFooter>
        <AlertDialogCancel>{ARRANGE_COPY.cancel}</AlertDialogCancel>
        <AlertDialogAction variant="danger-solid" onClick={onConfirm}>
          <Icon name="trash" />
          {COPY.confirm(ads.length)}
        </AlertDialogAction>
      </AlertDialogFooter>
    </AlertDialogContent>
  </AlertDialog>
)
