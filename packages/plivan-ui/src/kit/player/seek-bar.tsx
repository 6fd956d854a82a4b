import { type KeyboardEvent, useRef } from 'react'
import { clamp } from '../../lib/clamp.ts'
import { cn } from '../../lib/cn.ts'
import { formatLength } from '../../lib/format-time.ts'
import { MEDIA_COPY } from '../copy/media-copy.ts'
import { type LivePlayback, usePlayerTime } from './live-playback.ts'
import '../fields/slider.css'

const COPY = MEDIA_COPY.player

/** Never blue, because blue marks a chosen value. */
const LOOKS = {
  stage: '[--slider-fill:var(--color-ink-1)] [--slider-ink:var(--color-ink-1)]',
  picture: '[--slider-fill:#fff] [--slider-track:rgb(255_255_255/30%)]',
}

/** How far the arrow keys move, in seconds. The slider's own step applies to the pointer. */
const KEY_STEPS: Readonly<Record<string, number>> = {
  ArrowLeft: -1,
  ArrowDown: -1,
  ArrowRight: 1,
  ArrowUp: 1,
}

interface SeekBarProps {
  live: LivePlayback
  look: keyof typeof LOOKS
}

/** Shows the position in a video and changes it. */
export function SeekBar({ live, look }: SeekBarProps) {
  const { player, duration } = live
  const line = useRef<HTMLInputElement>(null)

  usePlayerTime(live, (seconds) => {
    const input = line.current
    if (!input) return
    const position = duration > 0 ? Math.min(seconds, duration) : seconds
    const share = duration > 0 ? position / duration : 0
    input.value = String(position)
    input.style.setProperty('--text-editor-scrub-at', `${100 * share}%`)
    const words = COPY.at(formatLength(position), formatLength(duration))
    if (input.ariaValueText !== words) input.ariaValueText = words
  })

  function stepByKey(event: KeyboardEvent) {
    const step = KEY_STEPS[event.key]
    if (!player || step === undefined || event.altKey || event.ctrlKey || event.metaKey) return
    event.preventDefault()
    player.seek(clamp(player.time + step, 0, duration))
  }

  return (
    <input
      ref={line}
      type="range"
      data-slot="seek-bar"
      aria-label={COPY.position}
      min={0}
      max={duration}
      step={0.01}
      defaultValue={0}
      disabled={duration === 0}
      onChange={(event) => player?.seek(event.target.valueAsNumber)}
      onKeyDown={stepByKey}
      className={cn(
        'slider min-w-0 flex-1 [--slider-at:var(--text-editor-scrub-at,0%)] [--slider-knob:12px]',
        LOOKS[look],
      )}
    />
  )
}
