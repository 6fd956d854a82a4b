import { type KeyboardEvent, type PointerEvent, useRef } from 'react'
import type { LivePlayer } from '../../kit/player/live-player.ts'
import { clamp } from '../../lib/clamp.ts'
import { rulerKey } from './ruler-ticks.ts'

/** In seconds. Smaller jumps are skipped, because they would only stop a playing film. */
const SAME_PLACE = 0.001

interface RulerOptions {
  player: LivePlayer | null
  duration: number
  pxPerSecond: number
  enabled: boolean
  /** From the ruler's left edge to the start of the film, in px. */
  offset?: number
}

/** Moves the playhead with the pointer or the keyboard. */
export function useRuler({ player, duration, pxPerSecond, enabled, offset = 0 }: RulerOptions) {
  const held = useRef<number | null>(null)
  const canSeek = enabled && player !== null && duration > 0

  function seek(seconds: number) {
    if (player && Math.abs(seconds - player.time) >= SAME_PLACE) player.seek(seconds)
  }

  function seekTo({ currentTarget, clientX }: PointerEvent<HTMLElement>) {
    const x = clientX - currentTarget.getBoundingClientRect().left - offset
    seek(clamp(x / pxPerSecond, 0, duration))
  }

  const letGo = ({ pointerId }: PointerEvent) => {
    if (held.current === pointerId) held.current = null
  }

  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      const { currentTarget, pointerId, isPrimary, button } = event
      if (!canSeek || !isPrimary || button !== 0 || held.current !== null) return
      event.preventDefault()
      currentTarget.focus()
      currentTarget.setPointerCapture(pointerId)
      held.current = pointerId
      seekTo(event)
    },
    onPointerMove(event: PointerEvent<HTMLElement>) {
      if (held.current === event.pointerId) seekTo(event)
    },
    onPointerUp(event: PointerEvent<HTMLElement>) {
      if (held.current !== event.pointerId) return
      seekTo(event)
      letGo(event)
    },
    onPointerCancel: letGo,
    onLostPointerCapture: letGo,
    onKeyDown(event: KeyboardEvent) {
      const seconds = canSeek ? rulerKey(event, player.time, duration) : null
      if (seconds === null) return
      event.preventDefault()
      event.stopPropagation()
      seek(seconds)
    },
  }
}
