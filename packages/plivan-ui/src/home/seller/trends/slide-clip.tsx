import { cn } from '../../../lib/cn.ts'
import { SilentClip } from '../../clips/silent-clip.tsx'
import { usePlayedClip } from '../../clips/use-played-clip.ts'

interface SlideClipProps {
  clip: string
  poster: string
  /** Whether to render the video, or only its poster. */
  mounted: boolean
  play: boolean
  className?: string
}

export function SlideClip({ clip, poster, mounted, play, className }: SlideClipProps) {
  const [, takeClip] = usePlayedClip(play)
  return (
    <div className={cn('overflow-hidden', className)}>
      {poster && <img src={poster} alt="" className="absolute inset-0 size-full object-cover" />}
      {mounted && (
        <SilentClip ref={takeClip} src={clip} preload="auto" className="absolute inset-0" />
      )}
    </div>
  )
}
