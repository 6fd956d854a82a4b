const held = new WeakMap<Animation, number | null>()

/**
 * Sets paused animations to this second. Animations of a frozen layer are set to the moment at
 * which it is frozen.
 */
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

/**
 * The moment at which an animation is frozen, or null if it runs. Endless animations, and those
 * that show and hide a layer, always run.
 */
function momentOf({ effect }: Animation) {
  const target = effect instanceof KeyframeEffect ? effect.target : null
  const layer = target?.closest<HTMLElement>('.layer[data-still]')
  const ends = Number.isFinite(Number(effect?.getComputedTiming().endTime))
  return layer && layer !== target && ends ? Number(layer.dataset['still']) : null
}
