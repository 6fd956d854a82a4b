import { useCallback } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogTitle,
  focusDialog,
} from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { tryPlay } from '../../kit/player/clip-player.ts'
import { cn } from '../../lib/cn.ts'
import { useReducedMotion } from '../../lib/reduced-motion.ts'
import { HOME_COPY } from '../home-copy.ts'
import type { WallAd } from './wall/wall-ads.ts'

const COPY = HOME_COPY.adDialog

interface AdDialogProps {
  /** The ad to show. The dialog is open while it is set. */
  ad: WallAd | null
  onClose: () => void
  onRecreate: (ad: WallAd) => void
  /** Called once the dialog has closed. The caller then moves the focus. */
  onClosed: () => void
}

/** An example ad with its prompt. */
export function AdDialog({ ad, onClose, onRecreate, onClosed }: AdDialogProps) {
  const shown = useLastShown(ad)
  return (
    <Dialog open={ad !== null} onOpenChange={(open) => !open && onClose()}>
      {shown && (
        <DialogContent
          size="2xl"
          flush
          showClose={false}
          onOpenAutoFocus={focusDialog}
          onCloseAutoFocus={(event) => {
            event.preventDefault()
            onClosed()
          }}
          className="w-auto max-w-full self-center"
        >
          <AdView ad={shown} onClose={onClose} onRecreate={() => onRecreate(shown)} />
        </DialogContent>
      )}
    </Dialog>
  )
}

interface AdViewProps {
  ad: WallAd
  onClose: () => void
  onRecreate: () => void
}

const AdView = ({ ad, onClose, onRecreate }: AdViewProps) => (
  <div className="flex max-[760px]:flex-col">
    <AdFilm ad={ad} />
    <div className="flex w-110 min-w-0 shrink flex-col p-7 max-[760px]:w-full">
      <div className="flex items-start gap-3">
        <div className="min-w-0 flex-1">
          <DialogDescription>{COPY.kind(ad.category, ad.kind)}</DialogDescription>
          <DialogTitle className="mt-0.5 text-24 text-balance">{ad.title}</DialogTitle>
        </div>
        <Button
          variant="ghost"
          size="icon"
          aria-label={COPY.close}
          title={COPY.close}
          onClick={onClose}
          className="-mt-2 -mr-2"
        >
          <Icon name="x" />
        </Button>
      </div>
      <h3 className="mt-6 text-13 text-ink-3">{COPY.words}</h3>
      <p className="mt-2 min-h-12 shrink overflow-y-auto rounded-md bg-glass-1 px-4 py-3 text-16 shadow-edge">
        {ad.prompt}
      </p>
      <h3 className="mt-auto pt-6 text-13 text-ink-3">{COPY.yours}</h3>
      <p className="mt-1 text-14 text-ink-2">{COPY.yoursLine}</p>
      <div className="mt-6 flex items-center justify-between">
        <Button variant="ghost" onClick={onClose} className="-ml-4">
          {COPY.close}
        </Button>
        <Button variant="primary" onClick={onRecreate}>
          <Icon name="refresh" />
          {COPY.recreate}
        </Button>
      </div>
    </div>
  </div>
)

function AdFilm({ ad: { clip, poster, shape } }: { ad: WallAd }) {
  const still = useReducedMotion()
  const play = useCallback(
    (video: HTMLVideoElement | null) => {
      if (video && !still) tryPlay(video)
    },
    [still],
  )
  const wide = shape === 'wide'
  return (
    <div
      className={cn(
        'relative flex shrink-0 items-center justify-center overflow-hidden bg-black max-[760px]:h-70 max-[760px]:w-full',
        wide ? 'w-140' : 'h-[min(720px,calc(100vh-128px))]',
      )}
    >
      {poster && (
        <img
          src={poster}
          alt=""
          className="absolute inset-0 size-full scale-125 object-cover blur-2xl brightness-60"
        />
      )}
      <video
        ref={play}
        src={clip}
        poster={poster || undefined}
        muted
        loop
        playsInline
        preload="auto"
        aria-hidden
        tabIndex={-1}
        className={cn(
          'relative max-[760px]:h-full max-[760px]:w-auto',
          wide ? 'aspect-video w-full' : 'aspect-9/16 h-full object-cover',
        )}
      />
    </div>
  )
}
