import { useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { LIGHTBOX_COPY } from '../copy/lightbox-copy.ts'
import { MediaPlayer } from '../player/media-player.tsx'
import { Spinner } from '../progress/spinner.tsx'
import type { LightboxMedia } from './lightbox.ts'

/** Leaves room for the line below and the space around the viewer. */
const mediaClass =
  'relative mx-auto block max-h-[min(85vh,100vh-176px)] max-w-full object-contain -outline-offset-2'

/** Reserves some space until the size of the file is known. */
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
      {/* The part of the picture that has loaded covers the spinner. */}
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
