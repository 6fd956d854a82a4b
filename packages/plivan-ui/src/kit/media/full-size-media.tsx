import { useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { LIGHTBOX_COPY } from '../copy/lightbox-copy.ts'
import { MediaPlayer } from '../player/media-player.tsx'
import { Spinner } from '../progress/spinner.tsx'
import type { LightboxMedia } from './lightbox.ts'

/** The line below and the room around the viewer fit into the window too. */
const mediaClass =
  'relative mx-auto block max-h-[min(85vh,100vh-176px)] max-w-full object-contain -outline-offset-2'

/** Holds a place of its own until the file tells its size. */
const waitingClass =
  'relative flex min-h-[min(420px,100vh-176px)] min-w-[min(420px,90vw)] items-center justify-center'

/** A picture or a video as large as the window allows. */
export function FullSizeMedia({ media: { kind, url, name, poster } }: { media: LightboxMedia }) {
  const [phase, setPhase] = useState<'loading' | 'shown' | 'failed'>('loading')
  const show = () => setPhase('shown')
  const fail = () => setPhase('failed')

  if (phase === 'failed') {
    return (
      <p role="alert" className={cn(waitingClass, 'px-16 text-14 text-white/75')}>
        {LIGHTBOX_COPY.failed}
      </p>
    )
  }
  return (
    <div className={cn(phase === 'loading' && waitingClass)}>
      {/* What has already come of the picture covers it. */}
      {phase === 'loading' && <Spinner size="lg" tone="current" className="absolute" />}
      {kind === 'video' ? (
        <MediaPlayer
          media={{ url, name, poster }}
          autoPlay
          shortcuts
          mediaClassName={mediaClass}
          onLoaded={show}
          onError={fail}
          className="mx-auto w-fit max-w-full"
        />
      ) : (
        <img src={url} alt={name} onLoad={show} onError={fail} className={mediaClass} />
      )}
    </div>
  )
}
