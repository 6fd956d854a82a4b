import { useEffect, useEffectEvent, useRef } from 'react'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { holdClip, releaseClip, stopClip } from '../../kit/player/clip-player.ts'
import { useInView } from '../../kit/watch/in-view.ts'
import { useNearViewport } from '../../kit/watch/near-viewport.ts'
import { cn } from '../../lib/cn.ts'
import { SilentClip } from './silent-clip.tsx'
import { usePlayedClip } from './use-played-clip.ts'

/** The share of a clip that must be in view before it plays. */
const CLIP_VISIBLE_THRESHOLD = 0.5

interface TemplateClipProps {
  src: string
  poster: string
  /** Whether clips on the page may play automatically. */
  autoplay: boolean
  /** Whether the pointer is over the clip's tile, which plays the clip in any case. */
  hovered?: boolean
  threshold?: number
  className?: string
}

/** A clip in a long list. Its video is loaded only near the visible part of the page. */
export function TemplateClip({
  src,
  poster,
  autoplay,
  hovered = false,
  threshold = CLIP_VISIBLE_THRESHOLD,
  className,
}: TemplateClipProps) {
  const box = useRef<HTMLDivElement>(null)
  const near = useNearViewport(box)
  const [watch, inView] = useInView({ threshold })
  const plays = inView && autoplay
  const [video, takeClip] = usePlayedClip(plays)

  const endHold = useEffectEvent((held: HTMLVideoElement) => {
    releaseClip(held)
    if (!plays) stopClip(held, true)
  })
  useEffect(() => {
    if (!video || !hovered) return
    holdClip(video)
    return () => endHold(video)
  }, [video, hovered])

  return (
    <div ref={box} className={cn('relative overflow-hidden', className)}>
      <div ref={watch} className="absolute inset-0">
        {poster && (
          <CdnImg
            drawn="fluid"
            src={poster}
            alt=""
            className="size-full object-cover select-none"
          />
        )}
        {near && (autoplay || hovered) && (
          <SilentClip ref={takeClip} src={src} preload="none" className="absolute inset-0" />
        )}
      </div>
    </div>
  )
}
