import { drawAt } from '../../overlays/entry/painting.ts'

type Phase = 'before' | 'running' | 'after'

/**
 * Sets paused animations to a given second of the video. Skips animations that remain before their
 * start or after their end: nearly all caption words, and every layer after its entrance.
 */
export function createAnimationClock(animations: readonly Animation[]) {
  const phases = new Map<Animation, Phase>()
  const spans = animations.map((animation) => ({ animation, ...spanOf(animation) }))

  return (seconds: number) => {
    const changing = spans.filter(({ animation, from, to }) => {
      const phase = seconds < from ? 'before' : seconds < to ? 'running' : 'after'
      const isSame = phase !== 'running' && phase === phases.get(animation)
      phases.set(animation, phase)
      return !isSame
    })
    drawAt(
      changing.map(({ animation }) => animation),
      seconds,
    )
  }
}

/** In seconds. */
function spanOf({ effect }: Animation) {
  const { delay = 0, endTime = Infinity } = effect?.getComputedTiming() ?? {}
  return { from: delay / 1000, to: Number(endTime) / 1000 }
}
