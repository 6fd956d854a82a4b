import { useRef } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { type LivePlayback, usePlayerTime } from '../../kit/player/live-playback.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'

const COPY = TEXT_EDITOR_COPY.transport

interface TransportProps {
  live: LivePlayback
  /** True for a still picture, which has no sound and is not played by the space bar. */
  picture: boolean
}

export function Transport({ live, picture }: TransportProps) {
  const { player, paused, duration, muted, setMuted } = live
  const disabled = !player || duration === 0
  const time = useRef<HTMLSpanElement>(null)
  usePlayerTime(live, (seconds) => {
    const text = TEXT_EDITOR_COPY.seconds(seconds)
    if (time.current && time.current.textContent !== text) time.current.textContent = text
  })

  const playLabel = paused ? COPY.play : COPY.pause
  const soundLabel = muted ? COPY.soundOn : COPY.soundOff
  return (
    <div className="flex items-center gap-2">
      {!picture && (
        <Button
          variant="ghost"
          size="icon-sm"
          aria-label={soundLabel}
          title={soundLabel}
          disabled={disabled}
          onClick={() => setMuted(!muted)}
        >
          <Icon name={muted ? 'volume-off' : 'volume'} />
        </Button>
      )}
      <Button
        variant="contrast"
        size="icon-sm"
        aria-label={playLabel}
        title={picture ? playLabel : `${playLabel} (${COPY.space})`}
        disabled={disabled}
        onClick={() => player?.toggle()}
        className="rounded-pill"
      >
        <Icon name={paused ? 'play' : 'pause'} />
      </Button>
      <span className="ml-1 text-13 text-ink-3 tabular-nums">
        <span ref={time} className="font-medium text-ink-1" />
        {' / '}
        <span aria-label={COPY.length(duration)}>{TEXT_EDITOR_COPY.seconds(duration)} s</span>
      </span>
    </div>
  )
}
