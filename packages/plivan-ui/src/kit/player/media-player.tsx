import { type ComponentProps, useEffect, useRef, useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { formatLength } from '../../lib/format-time.ts'
import { MEDIA_COPY } from '../copy/media-copy.ts'
import { useGivesWayToSound } from '../layers/gives-way.ts'
import { Icon } from '../look/icon.tsx'
import type { LightboxMedia } from '../media/lightbox.ts'
import { MediaButton } from '../media/media-button.tsx'
import { useViewKeys } from '../watch/view-keys.ts'
import { GlassLabel } from './glass-label.tsx'
import { useLivePlayer } from './live-playback.ts'
import { PlayerControls } from './player-controls.tsx'
import { PlayerSpinner } from './player-spinner.tsx'

const COPY = MEDIA_COPY.player

/** The controls of a playing video are hidden this long after the pointer last moved over it. */
const LINGER_MS = 2000

type MediaPlayerProps = Omit<ComponentProps<'div'>, 'onError' | 'children'> & {
  media: Omit<LightboxMedia, 'kind'>
  autoPlay?: boolean
  /** Makes Space and M work anywhere in the dialog around the player. */
  shortcuts?: boolean
  mediaClassName?: string
  onLoaded?: () => void
  onError?: () => void
}

/** A video with its controls on top of the picture. */
export function MediaPlayer({
  media: { url, name, poster },
  autoPlay = false,
  shortcuts = false,
  mediaClassName = 'block size-full object-cover',
  onLoaded,
  onError,
  className,
  ...rest
}: MediaPlayerProps) {
  const box = useRef<HTMLDivElement>(null)
  const live = useLivePlayer({ src: url, onFailed: onError })
  const [begun, setBegun] = useState<'by itself' | 'by hand' | false>(autoPlay && 'by itself')
  const [awake, wake] = useLingering(LINGER_MS)
  useGivesWayToSound(live.video)
  const { player, paused, duration, failed } = live
  useViewKeys(
    shortcuts ? { onPlay: player?.toggle, onSound: () => live.setMuted(!live.muted) } : {},
  )
  const shown = paused || awake

  function begin() {
    setBegun('by hand')
    wake()
    player?.play()
  }

  return (
    <div
      ref={box}
      data-slot="media-player"
      onPointerMove={wake}
      className={cn(
        'relative overflow-hidden bg-black',
        begun && !shown && 'cursor-none',
        className,
      )}
      {...rest}
    >
      {/* The buttons do the same for keyboard users. */}
      {/* oxlint-disable-next-line jsx-a11y/media-has-caption */}
      <video
        ref={live.attach}
        poster={poster ?? undefined}
        preload="metadata"
        autoPlay={autoPlay}
        playsInline
        aria-label={name}
        onLoadedMetadata={onLoaded}
        onClick={begun ? player?.toggle : begin}
        className={mediaClassName}
      />
      {failed && <Failed onRetry={live.retry} />}
      {!failed && !begun && (
        <>
          <MediaButton
            size="icon-round"
            aria-label={`${COPY.play} ${name}`}
            onClick={begin}
            className="absolute inset-0 m-auto size-10"
          >
            <Icon name="play" filled />
          </MediaButton>
          {duration > 0 && (
            <GlassLabel className="absolute right-2 bottom-2">{formatLength(duration)}</GlassLabel>
          )}
        </>
      )}
      {!failed && begun && (
        <>
          <PlayerSpinner {...live} />
          <PlayerControls
            live={live}
            look="picture"
            screen={box}
            shortcuts={shortcuts}
            takesFocus={begun === 'by hand'}
            className={cn(
              'absolute inset-x-2 bottom-2 w-auto transition-opacity has-focus-visible:seen',
              !shown && 'unseen',
            )}
          />
        </>
      )}
    </div>
  )
}

const Failed = ({ onRetry }: { onRetry: () => void }) => (
  <div
    role="alert"
    className="absolute inset-0 flex flex-col items-center justify-center gap-2 bg-black p-2 text-center text-13 text-white/75"
  >
    <Icon name="alert" size={16} />
    {COPY.failed}
    <button type="button" onClick={onRetry} className="font-semibold text-white hover:underline">
      {COPY.retry}
    </button>
  </div>
)

/** Returns a flag and a function. Each call of the function sets the flag for `ms`. */
function useLingering(ms: number) {
  const [awake, setAwake] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  function wake() {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setAwake(false), ms)
    setAwake(true)
  }
  return [awake, wake] as const
}
