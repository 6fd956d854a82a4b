const held = new WeakMap<Animation, number | null>()

/** Sets paused animations to this second, or to the moment at which their layer is held. */
export function seek(animations: readonly Animation[], seconds: number) {
  for (const animation of animations) animation.currentTime = (heldOf(animation) ?? seconds) * 1000
}

function heldOf(animation: Animation) {
  const known = held.get(animation)
  if (known !== undefined) return known
  const moment = momentOf(animation)
  held.set(animation, moment)
  return moment
}

/** Holding a layer stops neither its endless animations nor those that show and hide it. */
function momentOf({ effect }: Animation) {
  const target = effect instanceof KeyframeEffect ? effect.target : null
  const layer = target?.closest<HTMLElement>('.layer[data-still]')
  const ends = Number.isFinite(Number(effect?.getComputedTiming().endTime))
  return layer && layer !== target && ends ? Number(layer.dataset['still']) : null
}
