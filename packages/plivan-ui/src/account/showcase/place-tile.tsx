import { cn } from '../../lib/cn.ts'
import { useOnboardingMedia } from '../media/onboarding-media.ts'
import { SlideVideo } from './slide-video.tsx'

interface PlaceTileProps {
  place: string
  playing: boolean
  caption?: string
  /** Shows the clip's own label instead of `caption`. */
  labelled?: boolean
  /** Sets the width; the height follows. */
  className?: string
}

/** Shows the clip or picture of a place. The caption hangs below it and does not move the tile. */
export function PlaceTile({
  place,
  playing,
  caption,
  labelled = false,
  className,
}: PlaceTileProps) {
  const { settled, of } = useOnboardingMedia()
  const media = of(place)
  if (settled && !media) return null
  const words = labelled ? media?.label : caption
  return (
    <figure className={cn('relative aspect-9/16 shrink-0', className)}>
      <div
        data-pending={!settled || undefined}
        className="relative size-full overflow-hidden rounded-14 bg-white/8 shadow-[0_0_0_1px_rgb(255_255_255/8%),0_12px_32px_rgb(0_0_0/34%)] light:bg-white/50 light:shadow-[0_0_0_4px_#fff,0_14px_34px_rgb(32_46_96/20%)]"
      >
        {media && <SlideVideo src={media.video} poster={media.poster} active={playing} />}
      </div>
      {words && (
        <figcaption className="absolute top-full left-1/2 mt-2.5 w-max max-w-[calc(100%+24px)] -translate-x-1/2 text-center text-12 text-ink-2">
          {words}
        </figcaption>
      )}
    </figure>
  )
}
