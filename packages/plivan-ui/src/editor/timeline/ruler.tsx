import { useRef } from 'react'
import { type LivePlayback, usePlayerTime } from '../../kit/player/live-playback.ts'
import { cn } from '../../lib/cn.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { ticksOf } from './ruler-ticks.ts'
import { useRuler } from './use-ruler.ts'

const COPY = TEXT_EDITOR_COPY.timeline

interface RulerProps {
  live: LivePlayback
  pxPerSecond: number
  enabled: boolean
  /** From the ruler's left edge to the start of the film, in px. */
  offset: number
}

/** The time scale of the film. A press moves the playhead to that time. */
export function Ruler({ live, pxPerSecond, enabled, offset }: RulerProps) {
  const { player, duration } = live
  const ruler = useRef<HTMLDivElement>(null)
  usePlayerTime(live, (seconds) => {
    ruler.current?.setAttribute('aria-valuenow', seconds.toFixed(1))
    ruler.current?.setAttribute('aria-valuetext', COPY.at(seconds))
  })
  return (
    <div
      ref={ruler}
      role="slider"
      tabIndex={0}
      aria-label={COPY.playhead}
      aria-valuemin={0}
      aria-valuemax={duration}
      aria-valuenow={0}
      className="relative h-5 cursor-pointer rounded-4 -outline-offset-2"
      {...useRuler({ player, duration, pxPerSecond, enabled, offset })}
    >
      {ticksOf(duration, pxPerSecond).map(({ at, labelled }) => (
        <span
          key={at}
          className={cn(
            'absolute bottom-0 border-l border-line-3 pl-1.5 text-11 whitespace-nowrap text-ink-3 tabular-nums select-none',
            labelled ? 'h-2' : 'h-[5px]',
          )}
          style={{ left: offset + at * pxPerSecond }}
        >
          {labelled && <span className="absolute bottom-0 leading-3">{COPY.tick(at)}</span>}
        </span>
      ))}
    </div>
  )
}
