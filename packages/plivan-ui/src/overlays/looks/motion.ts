/*
 * All animations run on the video's time, so that any moment can be shown: the delay is the second
 * at which an animation starts. `motionOf` parses these strings, so their format must not change.
 */

const seconds = (value: number) => `${value.toFixed(3)}s`

/** An animation that uses the keyframes `ov-<name>`. */
export const anim = (
  name: string,
  delay: number,
  duration: number,
  easing = 'var(--ease)',
  fill = 'both',
) => `ov-${name} ${seconds(duration)} ${easing} ${seconds(delay)} ${fill}`

export const spr = (delay: number, name = 'spr', duration = 0.7) =>
  anim(name, delay, duration, 'var(--spring)')

/** An endless animation that alternates its direction by default. */
export const loop = (
  name: string,
  period: number,
  delay: number,
  easing = 'ease-in-out',
  direction = 'alternate',
) => anim(name, delay, period, easing, `infinite ${direction}`)

export const on = (time: number) => anim('on', time, 0.001, 'linear')

/**
 * Hides an element at this time. An element that lasts until the end of the video stays visible on
 * the last frame.
 */
export const off = (time: number | null, duration: number) =>
  time === null || time > duration - 0.02 ? '' : anim('off', time, 0.001, 'linear', 'forwards')

/** The `animation` declaration for a style attribute. */
export const st = (...animations: (string | readonly string[])[]) =>
  `animation:${animations.flat().filter(Boolean).join(', ')}`
