import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ReactNode } from 'react'
import { useGivesWayToSound } from '../../../kit/layers/gives-way.ts'
import { ViewMedia, ViewStage } from '../../../kit/layout/view-frame.tsx'
import { type LivePlayback, useLivePlayer } from '../../../kit/player/live-playback.ts'
import { PlayerControls } from '../../../kit/player/player-controls.tsx'
import { PlayerSpinner } from '../../../kit/player/player-spinner.tsx'
import { useViewKeys } from '../../../kit/watch/view-keys.ts'
import type { ViewBodyProps } from '../view-props.ts'
import { frameRatio } from './frame-ratio.ts'
import { MediaFailed } from './media-failed.tsx'

/** The fields of an item that the player needs. */
export type Playable = Pick<
  LibraryItem,
  'name' | 'media' | 'url' | 'posterUrl' | 'aspect' | 'width' | 'height'
>

/** The player of a view, with the keyboard shortcuts of the whole view. */
export function useViewPlayer(
  { url }: Pick<Playable, 'url'>,
  { walk, shortcuts }: Partial<Pick<ViewBodyProps, 'walk' | 'shortcuts'>> = {},
) {
  const live = useLivePlayer({ src: url })
  useGivesWayToSound(live.video)
  useViewKeys({
    ...(walk && { walk }),
    ...(shortcuts && { shortcuts }),
    onPlay: () => live.player?.toggle(),
    onSound: () => live.setMuted(!live.muted),
  })
  return live
}

interface VideoStageProps {
  item: Playable
  live: LivePlayback
  autoPlay?: boolean | undefined
  /** Shown on top of the picture. */
  label?: ReactNode
  /** Renders a second video of the same aspect ratio. */
  beside?: (ratio: number) => ReactNode
}

/** A video with its controls below it. */
export function VideoStage({ item, live, autoPlay = false, label, beside }: VideoStageProps) {
  const { player, failed } = live
  const ratio = frameRatio(item, live.size)
  return (
    <ViewStage
      media={beside ? 2 : 1}
      // Leaves room for the caption below the second video.
      className={beside && 'gap-9'}
      foot={<PlayerControls live={live} />}
    >
      <ViewMedia ratio={ratio}>
        {/* A click toggles playback, as the controls and the keyboard do. */}
        {/* oxlint-disable-next-line jsx-a11y/media-has-caption */}
        <video
          ref={live.attach}
          autoPlay={autoPlay}
          playsInline
          preload="auto"
          poster={item.posterUrl ?? undefined}
          aria-label={item.name}
          onClick={player?.toggle}
          className="size-full object-cover"
        />
        {failed && <MediaFailed media="video" onRetry={live.retry} />}
        <PlayerSpinner {...live} />
        {label}
      </ViewMedia>
      {beside?.(ratio)}
    </ViewStage>
  )
}
