import { useEffect, useRef } from 'react'
import { unloadVideo, tryPlay } from '../../kit/player/clip-player.ts'
import { cn } from '../../lib/cn.ts'
import { useReducedMotion } from '../../lib/reduced-motion.ts'

interface SlideVideoProps {
  /** Null shows only the still. */
  src: string | null
  poster: string
  active: boolean
  className?: string
}

const FILL = 'absolute inset-0 size-full object-cover'

/** A silent clip that loops while it is active, and is unloaded afterwards. */
export function SlideVideo({ src, poster, active, className }: SlideVideoProps) {
  const still = useReducedMotion()
  const clip = useRef<HTMLVideoElement>(null)
  const playing = active && !still && src !== null

  useEffect(() => {
    const video = clip.current
    if (!playing || !video) return
    video.src = src
    // The `muted` prop does not reach the element, and browsers autoplay only silent clips.
    video.muted = true
    tryPlay(video)
    return () => unloadVideo(video)
  }, [playing, src])

  if (src === null) {
    return <img src={poster} alt="" draggable={false} className={cn(FILL, className)} />
  }
  return (
    <video
      ref={clip}
      poster={poster}
      muted
      loop
      playsInline
      disablePictureInPicture
      aria-hidden
      tabIndex={-1}
      className={cn(FILL, className)}
    />
  )
}
