import type { LivePlayer } from '../../kit/player/live-player.ts'
import { clamp } from '../../lib/clamp.ts'

/** Plays a still picture for the given duration, as if it were a silent video. */
export function createPicturePlayer(
  duration: number,
  onPaused: (paused: boolean) => void,
): LivePlayer {
  const listeners = new Set<(seconds: number) => void>()
  let time = 0
  let frame: number | undefined

  function report(seconds: number) {
    time = seconds
    for (const listener of listeners) listener(seconds)
  }

  function pause() {
    if (frame === undefined) return
    cancelAnimationFrame(frame)
    frame = undefined
    onPaused(true)
  }

  function play() {
    if (frame !== undefined) return
    if (time >= duration) report(0)
    let last = performance.now()
    const step = (now: number) => {
      const next = Math.min(time + (now - last) / 1000, duration)
      last = now
      frame = requestAnimationFrame(step)
      report(next)
      if (next >= duration) pause()
    }
    frame = requestAnimationFrame(step)
    onPaused(false)
  }

  const jump = (seconds: number) => report(clamp(seconds, 0, duration))

  return {
    get time() {
      return time
    },
    subscribe(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
    play,
    toggle: () => (frame === undefined ? play() : pause()),
    seek(seconds) {
      pause()
      jump(seconds)
    },
    jump,
    destroy() {
      pause()
      listeners.clear()
    },
  }
}
