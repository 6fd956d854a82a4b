import { type ComponentProps, useState } from 'react'
import { cn } from '../../lib/cn.ts'

/** A decorative video. It is transparent until it plays, so that the still below it shows first. */
export function SilentClip({ src, className, ...rest }: ComponentProps<'video'>) {
  const [playing, setPlaying] = useState(false)
  return (
    <video
      // An empty `src` would load the page itself.
      src={src || undefined}
      muted
      loop
      playsInline
      disablePictureInPicture
      disableRemotePlayback
      aria-hidden
      tabIndex={-1}
      onPlaying={() => setPlaying(true)}
      onPause={() => setPlaying(false)}
      className={cn(
        'size-full object-cover transition-opacity duration-panel',
        !playing && 'opacity-0',
        className,
      )}
      {...rest}
    />
  )
}
