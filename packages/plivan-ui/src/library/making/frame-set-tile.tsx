import { Link, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { MediaTile } from '../../kit/media/media-tile.tsx'
import { GlassLabel } from '../../kit/player/glass-label.tsx'
import type { MakingSet } from '../../work/results/making-sets.ts'
import { makingStoryboard, storyboardShape } from '../../work/results/storyboard.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { unpickableProps } from '../grid/unpickable-props.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { ChatLink } from './generating-tile.tsx'
import { StoryboardFrame } from './storyboard-frame.tsx'

const { waiting, making } = LIBRARY_COPY

interface FrameSetTileProps {
  set: MakingSet
  ratio: number
  faint: boolean
  /** Highlights the button, for the first tile that is waiting for the operator. */
  isHighlighted: boolean
  /** Called with the size of a frame once it has loaded. */
  onFrameSize: (width: number, height: number) => void
}

/** The size of key frames is not recorded, so the default ratio applies until a frame has loaded. */
export const frameSetRatio = (set: MakingSet, frameRatio?: number) =>
  storyboardShape(makingStoryboard(set).frames.length, frameRatio).ratio

/** The key frames of a video that will be made once the operator has approved them. */
export function FrameSetTile({ set, ratio, faint, isHighlighted, onFrameSize }: FrameSetTileProps) {
  const navigate = useNavigate()
  const { frames, total } = makingStoryboard(set)
  const { columns } = storyboardShape(frames.length)
  const name = set.video?.name ?? set.title
  const to = ROUTES.task(set.id)
  const state = taskSourceState('library')
  return (
    <MediaTile
      // The URL is empty because the frames are drawn on top.
      media={{ kind: 'image', url: '', name }}
      ratio={ratio}
      onOpen={() => void navigate(to, { state })}
      openLabel={LIBRARY_COPY.openChatOf(name)}
      cover={
        <div
          className="pointer-events-none absolute inset-0 grid auto-rows-fr gap-0.5 after:absolute after:inset-0 after:rounded-md after:inset-ring after:inset-ring-amber light:bg-bg-3"
          style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}
        >
          {frames.map((frame, place) => (
            <StoryboardFrame
              key={frame.id}
              frame={frame}
              onSize={onFrameSize}
              more={place === frames.length - 1 ? total - frames.length : 0}
            />
          ))}
        </div>
      }
      label={
        <GlassLabel>
          <Icon name="layers" className="text-amber" />
          {waiting.flag.frames}
        </GlassLabel>
      }
      action={
        <MediaButton
          asChild
          look={isHighlighted ? 'amber' : 'frost'}
          className="flex-1"
          aria-label={waiting.actionLabel(waiting.action.frames, name)}
        >
          <Link to={to} state={state}>
            {waiting.action.frames}
          </Link>
        </MediaButton>
      }
      title={<ChatLink to={to}>{name}</ChatLink>}
      line={[
        waiting.caption.yes,
        // Each job of a chat counts only its own videos, so a single one would be “1 of 1”.
        set.video && set.video.of > 1 && making.of(set.video.position, set.video.of),
      ]
        .filter(Boolean)
        .join(' · ')}
      {...unpickableProps(faint)}
    />
  )
}
