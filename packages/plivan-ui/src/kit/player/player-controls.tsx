import { type Ref, type RefObject, useRef } from 'react'
import { cn } from '../../lib/cn.ts'
import { formatLength } from '../../lib/format-time.ts'
import { Button } from '../buttons/button.tsx'
import { MEDIA_COPY } from '../copy/media-copy.ts'
import { Icon, type IconName } from '../look/icon.tsx'
import { type LivePlayback, usePlayerTime } from './live-playback.ts'
import { SeekBar } from './seek-bar.tsx'

const COPY = MEDIA_COPY.player

/** `stage` is for controls below the video, `picture` for controls on top of it. */
const LOOKS = {
  stage: {
    row: 'h-9 gap-2 text-13',
    play: 'size-9 rounded-pill bg-raised text-ink-1 shadow-raised hover:bg-raised-hover',
    button: '',
    time: 'mx-1',
  },
  picture: {
    row: 'h-[30px] rounded-sm bg-black/55 px-0.5 text-12 text-white',
    play: 'w-[26px]',
    button: 'w-[26px] text-white hover:bg-white/10 hover:text-white',
    time: 'ml-2 @max-[180px]:hidden',
  },
}

interface PlayerControlsProps {
  live: LivePlayback
  look?: keyof typeof LOOKS
  /** The element shown in full screen. Without it, there is no full-screen button. */
  screen?: RefObject<HTMLElement | null>
  /** Focuses the play button if these controls replace a focused button. */
  takesFocus?: boolean
  /** Whether Space and M work as shortcuts. The buttons then announce these keys. */
  shortcuts?: boolean
  className?: string
}

export function PlayerControls({
  live,
  look = 'stage',
  screen,
  takesFocus = false,
  shortcuts = look === 'stage',
  className,
}: PlayerControlsProps) {
  const { player, paused, duration, muted, setMuted } = live
  const { row, play, button, time } = LOOKS[look]
  return (
    <div
      data-slot="player-controls"
      data-look={look}
      className={cn('@container w-full', look === 'stage' && 'mx-auto max-w-[520px]', className)}
    >
      <div className={cn('flex w-full items-center', row)}>
        <ControlButton
          icon={paused ? 'play' : 'pause'}
          label={paused ? COPY.play : COPY.pause}
          shortcut={shortcuts ? 'Space' : undefined}
          ref={takesFocus ? focus : undefined}
          disabled={!player || duration === 0}
          onClick={() => player?.toggle()}
          className={cn(button, play)}
        />
        <ControlButton
          icon={muted ? 'volume-off' : 'volume'}
          label={muted ? COPY.soundOn : COPY.soundOff}
          shortcut={shortcuts ? 'M' : undefined}
          onClick={() => setMuted(!muted)}
          className={button}
        />
        <SeekBar live={live} look={look} />
        <Time live={live} withLength={look === 'stage'} className={time} />
        {screen && (
          <ControlButton
            icon="maximize"
            label={COPY.fullScreen}
            onClick={() => toggleFullScreen(screen.current)}
            className={button}
          />
        )}
      </div>
    </div>
  )
}

const focus = (button: HTMLButtonElement | null) => button?.focus()

interface ControlButtonProps {
  icon: IconName
  label: string
  shortcut?: string
  disabled?: boolean
  ref?: Ref<HTMLButtonElement>
  onClick: () => void
  className?: string
}

const ControlButton = ({ icon, label, shortcut, ...rest }: ControlButtonProps) => (
  <Button
    variant="ghost"
    size="icon-sm"
    aria-label={label}
    title={label}
    aria-keyshortcuts={shortcut}
    {...rest}
  >
    <Icon name={icon} />
  </Button>
)

interface TimeProps {
  live: LivePlayback
  withLength: boolean
  className: string
}

function Time({ live, withLength, className }: TimeProps) {
  const position = useRef<HTMLSpanElement>(null)
  usePlayerTime(live, (seconds) => {
    const text = formatLength(seconds)
    if (position.current && position.current.textContent !== text) {
      position.current.textContent = text
    }
  })
  return (
    <span className={cn('shrink-0 tabular-nums', className)}>
      <span ref={position} className={cn(withLength && 'font-medium text-ink-1')} />
      {withLength && <span className="text-ink-3"> / {formatLength(live.duration)}</span>}
    </span>
  )
}

function toggleFullScreen(element: HTMLElement | null) {
  // The browser may refuse, which leaves the picture's size unchanged.
  const change = document.fullscreenElement
    ? document.exitFullscreen()
    : element?.requestFullscreen()
  change?.catch(() => {})
}
