import type { ProductAdRow } from '@plivan/contract/records/product-ads.ts'
import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { PRODUCT_ADS_COPY } from './product-ads-copy.ts'
import { ProductPhoto } from './product-photo.tsx'

const COPY = PRODUCT_ADS_COPY.make

interface MakeAdsDialogProps {
  /** Null closes the dialog. */
  row: ProductAdRow | null
  /** How many pictures and videos are made. */
  per: { images: number; videos: number }
  /** Resolves to true if the ads were started. */
  onMake: (row: ProductAdRow) => Promise<boolean>
  onClose: () => void
}

/** Shows what will be made and what it costs before a product's ads are started. */
export function MakeAdsDialog({ row, per, onMake, onClose }: MakeAdsDialogProps) {
  const [busy, setBusy] = useState(false)
  const shown = useLastShown(row)

  async function make(asked: ProductAdRow) {
    if (busy) return
    setBusy(true)
    const isMade = await onMake(asked)
    setBusy(false)
    if (isMade) onClose()
  }

  return (
    <Dialog open={row !== null} onOpenChange={(open) => !open && !busy && onClose()}>
      {shown && (
        <DialogContent size="sm">
          <DialogHeader className="flex-row items-center gap-4">
            <ProductPhoto row={shown} className="size-14 rounded-10" />
            <div className="min-w-0">
              <DialogTitle className="line-clamp-2 wrap-anywhere">
                {COPY.title(shown.title)}
              </DialogTitle>
              <DialogDescription>{COPY.body(per)}</DialogDescription>
            </div>
          </DialogHeader>
          <dl className="rounded-md bg-glass-1 px-4 inset-shadow-edge">
            <Line icon="image" label={COPY.images} value={per.images} />
            <Line icon="video" label={COPY.videos} value={per.videos} />
            <Line
              icon="credit"
              label={COPY.credits}
              value={<span className="text-green-text">{COPY.free}</span>}
            />
          </dl>
          <DialogFooter>
            <Button type="button" variant="ghost" disabled={busy} onClick={onClose}>
              {COPY.cancel}
            </Button>
            <Button
              type="button"
              variant="primary"
              disabled={busy}
              onClick={() => void make(shown)}
            >
              <LoadingButton isLoading={busy} loadingText={COPY.confirming}>
                {COPY.confirm(per.images + per.videos)}
              </LoadingButton>
            </Button>
          </DialogFooter>
        </DialogContent>
      )}
    </Dialog>
  )
}

interface LineProps {
  icon: IconName
  label: string
  value: React.ReactNode
}

const Line = ({ icon, label, value }: LineProps) => (
  <div className="flex h-10.5 items-center gap-3 text-14 not-first:shadow-hairline-t">
    <Icon name={icon} size={16} className="text-ink-3" />
    <dt className="flex-1 text-ink-1">{label}</dt>
    <dd className="font-semibold text-ink-1 tabular-nums">{value}</dd>
  </div>
)
