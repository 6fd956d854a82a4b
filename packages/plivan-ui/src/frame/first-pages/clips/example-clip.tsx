import { useEffect, useRef } from 'react'
import { stopClip, tryPlay } from '../../../kit/player/clip-player.ts'
import { useWindowInUse } from '../../../kit/watch/use-window-in-use.ts'
import { cn } from '../../../lib/cn.ts'
import { useReducedMotion } from '../../../lib/reduced-motion.ts'
import { type ClipSlot, clipBySlot } from './clip-by-slot.ts'

type ExampleClipProps = { className?: string } & (
  | { slot: ClipSlot; src?: never; poster?: never }
  | { slot?: never; src: string; poster: string }
)

/**
 * A clip that shows what the application makes. Plays automatically while the window is in use,
 * unless the system asks for reduced motion.
 */
export function ExampleClip({ slot, src, poster, className }: ExampleClipProps) {
  const video = useRef<HTMLVideoElement>(null)
  const isWatched = useWindowInUse()
  const still = useReducedMotion()
  useEffect(() => {
    if (!video.current || still) return
    if (isWatched) tryPlay(video.current)
    else stopClip(video.current)
  }, [isWatched, still])
  const clip = slot ? clipBySlot(slot) : { src, poster }
  if (!clip) return null
  return (
    <video
      key={String(still)}
      ref={video}
      src={clip.src}
      poster={clip.poster}
      muted
      loop
      playsInline
      autoPlay={!still}
      preload={still ? 'none' : 'auto'}
      aria-hidden
      tabIndex={-1}
      className={cn('object-cover', className)}
    />
  )
}
