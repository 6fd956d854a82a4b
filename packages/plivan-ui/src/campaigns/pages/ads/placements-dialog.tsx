import { useQuery } from '@tanstack/react-query'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { queryClient } from '../../../core/reads/query-client.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { DialogClose, DialogFooter, focusDialog } from '../../../kit/layers/dialog.tsx'
import { useLastShown } from '../../../kit/layers/last-shown.ts'
import { TitledDialog } from '../../../kit/layers/titled-dialog.tsx'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { campaigns } from '../../entry/campaigns.ts'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'
import { PlacementCard } from './placement-card.tsx'

const COPY = ARRANGE_COPY.placements

interface PlacementsDialogProps {
  /** The ad to preview; null closes the dialog. */
  ad: AdView | null
  data: CampaignsData
  onClose: () => void
}

/** Previews an ad in each of its placements. */
export function PlacementsDialog({ ad, data, onClose }: PlacementsDialogProps) {
  const shown = useLastShown(ad)
  const adSet = data.adSets.find(({ id }) => id === shown?.adsetId)
  return (
    <TitledDialog
      open={ad !== null}
      size="xl"
      title={COPY.title}
      sub={[shown?.name, adSet?.name].filter(Boolean).join(' · ')}
      onClose={onClose}
      onOpenAutoFocus={focusDialog}
    >
      {shown && <PlacementsBody key={shown.id} ad={shown} />}
      <DialogFooter>
        <DialogClose asChild>
          <Button variant="ghost">{COPY.close}</Button>
        </DialogClose>
      </DialogFooter>
    </TitledDialog>
  )
}

function PlacementsBody({ ad }: { ad: AdView }) {
  const read = useQuery(
    {
      queryKey: ['ad-previews', ad.id],
      queryFn: () => campaigns().adPreviews(ad.id),
      // The URLs of Meta's frames expire after a short time.
      staleTime: 0,
      gcTime: 0,
      // New URLs would interrupt a playing video.
      refetchOnWindowFocus: false,
    },
    queryClient,
  )

  if (read.status === 'pending') {
    return (
      <p role="status" className="flex h-60 items-center justify-center gap-2 text-13 text-ink-3">
        <Spinner size="sm" /> {COPY.loading}
      </p>
    )
  }
  if (read.status === 'error') {
    return (
      <ErrorState
        retryLabel={CAMPAIGNS_COPY.tryAgain}
        title={COPY.failed}
        message={errorMessage(read.error)}
        onRetry={() => void read.refetch()}
      />
    )
  }
  const { previews = [], automatic = false } = read.data ?? {}
  if (previews.length === 0) {
    return <p className="text-14 text-ink-3">{read.data ? COPY.none : COPY.unsupported}</p>
  }
  return (
    <div className="flex min-w-0 flex-col gap-3">
      {automatic && <p className="text-13 text-ink-3">{COPY.automatic}</p>}
      <ul className="flex gap-4 overflow-x-auto pb-2">
        {previews.map((preview) => (
          <li key={`${preview.platform} ${preview.position}`} className="shrink-0">
            <PlacementCard preview={preview} adName={ad.name} />
          </li>
        ))}
      </ul>
    </div>
  )
}
