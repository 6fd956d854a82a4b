import type { ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { LIGHTBOX_COPY } from '../copy/lightbox-copy.ts'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogTitle,
  focusDialog,
} from '../layers/dialog.tsx'
import { useLastShown } from '../layers/last-shown.ts'
import { FullSizeMedia } from './full-size-media.tsx'
import type { LightboxMedia } from './lightbox.ts'

type MediaLightboxProps = {
  media: LightboxMedia | null
  onClose: () => void
  /** Controls next to the name. */
  actions?: ReactNode
}

export function MediaLightbox({ media, onClose, actions }: MediaLightboxProps) {
  const shown = useLastShown(media)

  return (
    <Dialog open={media !== null} onOpenChange={onClose}>
      {shown && (
        <DialogContent
          flush
          closeOnMedia
          onOpenAutoFocus={focusDialog}
          className={cn(
            'w-auto max-w-[min(96vw,1400px)] bg-[#0b0b0d] text-white',
            // Keeps the close button visible on bright pictures.
            '*:data-[slot=dialog-close]:bg-black/55 *:data-[slot=dialog-close]:text-white',
          )}
        >
          <DialogTitle className="sr-only">{shown.name}</DialogTitle>
          <DialogDescription className="sr-only">
            {LIGHTBOX_COPY.open(shown.name)}
          </DialogDescription>
          <FullSizeMedia key={shown.url} media={shown} />
          <div className="flex items-center gap-3 px-4 py-2.5 text-13">
            {/* A long name must not make the viewer wider than its picture. */}
            <span className="w-0 min-w-0 flex-1 truncate font-medium">{shown.name}</span>
            {actions}
            {/^https?:/i.test(shown.url) && (
              <a
                href={shown.url}
                target="_blank"
                rel="noopener noreferrer"
                className="shrink-0 rounded-4 text-white/75 hover:text-white"
              >
                {LIGHTBOX_COPY.openOriginal}
              </a>
            )}
          </div>
        </DialogContent>
      )}
    </Dialog>
  )
}
