import { useEffect, useState } from 'react'
import { clipHidden, clipVisible, dropFilm } from '../../../kit/player/clip-player.ts'
import { cn } from '../../../lib/cn.ts'
import { SilentClip } from '../../clips/silent-clip.tsx'

interface SlideClipProps {
  clip: string
  poster: string
  /** Holds the film. */
  mounted: boolean
  play: boolean
  className?: string
}

export function SlideClip({ clip, poster, mounted, play, className }: SlideClipProps) {
  const [video, setVideo] = useState<HTMLVideoElement | null>(null)
  useEffect(() => {
    if (!video) return
    if (play) clipVisible(video)
    else clipHidden(video)
    return () => clipHidden(video)
  }, [video, play])
  useEffect(() => (video ? () => dropFilm(video) : undefined), [video])
  return (
    <div className={cn('overflow-hidden', className)}>
      {poster && <img src={poster} alt="" className="absolute inset-0 size-full object-cover" />}
      {mounted && (
        <SilentClip ref={setVideo} src={clip} preload="auto" className="absolute inset-0" />
      )}
    </div>
  )
}
