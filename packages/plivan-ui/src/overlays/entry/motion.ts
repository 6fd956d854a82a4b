import { thousandths } from '../../kit/player/clips.ts'
import { CATALOGUE, type CatalogueEntry } from './catalogue.ts'
import { PICTURE_CLIP_SECONDS } from './design-limits.ts'
import { drawingOf } from './drawing.ts'
import { type DesignWords, isPicLayer, type OverlayLayer } from './layer.ts'

/** How a look moves: the length of its entrance in seconds, and whether any animation is endless. */
export interface Motion {
  entrance: number
  endless: boolean
}

export const NO_MOTION: Motion = { entrance: 0, endless: false }

/** The step, in seconds, by which the editor moves through an entrance. */
export const STILL_FRAME = 1 / 30

/** Whether a layer is frozen at one moment of its entrance. */
export const isStill = (layer: OverlayLayer) =>
  'still' in layer && layer.still !== undefined && layer.still >= 0

/** Whether a layer moves. A still picture with such a layer has to become a video. */
export function animates(layer: OverlayLayer, duration: number) {
  const { entrance, endless } = motionOf(layer, duration)
  return !isStill(layer) && (entrance > 0 || endless)
}

/** Determines from a layer's markup how it moves. */
export function motionOf(layer: OverlayLayer, duration: number): Motion {
  if (isPicLayer(layer)) return NO_MOTION
  const html = drawingOf(layer, duration) ?? ''
  // Skips the layer's own element, whose animations only show and hide it.
  const inside = html.slice(html.indexOf('>') + 1)
  const animations = [...inside.matchAll(/style="([^"]*)"/g)]
    .flatMap(([, style = '']) => style.split(';'))
    .flatMap((declaration) => animationsOf(declaration.split('animation:')[1] ?? ''))
    .flatMap((animation) => timesOf(animation) ?? [])
  const ends = animations.flatMap(({ end }) => end ?? [])
  return {
    entrance: Math.max(0, thousandths(Math.max(0, ...ends) - layer.start)),
    endless: /class="(?:[^"]* )?trk[" ]/.test(inside) || animations.some(({ end }) => end === null),
  }
}

const LOOK_ANIMATION =
  /^ov-[a-z\d]+ (?<length>[\d.]+)s (?:\S+\([^)]*\)|\S+) (?<delay>-?[\d.]+)s(?<rest>.*)$/i

/** The end of an animation in seconds. Null if it is endless. */
function timesOf(animation: string) {
  const { length, delay, rest = '' } = LOOK_ANIMATION.exec(animation)?.groups ?? {}
  if (!length || !delay) return undefined
  if (/\binfinite\b/.test(rest)) return { end: null }
  const times = Number(/(?:^|\s)(\d+(?:\.\d+)?)(?=\s|$)/.exec(rest)?.[1] ?? 1)
  return { end: Number(delay) + Number(length) * times }
}

/** Splits a list of CSS animations at its commas, ignoring those inside a timing function. */
export function animationsOf(list: string) {
  const animations = ['']
  let depth = 0
  for (const letter of list) {
    if (letter === '(') depth += 1
    if (letter === ')') depth -= 1
    if (letter === ',' && depth === 0) animations.push('')
    else animations.push((animations.pop() ?? '') + letter)
  }
  return animations.map((animation) => animation.trim()).filter(Boolean)
}

/** Sample words, so that every look can be drawn. */
const SAMPLE_WORDS: DesignWords = {
  shop: 'Your shop',
  site: 'yourshop.com',
  line: 'New mugs',
  offer: '25% off',
  sentence: '25% off all mugs',
  hook: 'Look at this',
  code: 'MUG25',
  dates: 'This week',
  price: '$24',
  was: '$32',
  event: 'The spring sale',
  extra: 'free gift wrap',
  band: 'Spring sale',
  small: '25% off',
  btn: 'Shop now',
}

let animated: ReadonlySet<string> | undefined

/** The ids of the looks that move. */
export const animatedIds = () => (animated ??= new Set(CATALOGUE.filter(moves).map(({ id }) => id)))

/** A position and size that suit a look of any kind. */
const SAMPLE_PLACE = { x: 0, y: 0, s: 1, nw: 200, nh: 100, minFont: 20, w: 200, h: 200 }

function moves({ id, k1, k2 }: CatalogueEntry) {
  const times = { start: 0, end: PICTURE_CLIP_SECONDS }
  const colours = { k1: k1.hex, k2: k2.hex }
  const sample = { id: 'motion', item: id, words: SAMPLE_WORDS, ...times, ...colours }
  return animates({ ...sample, ...SAMPLE_PLACE }, PICTURE_CLIP_SECONDS)
}
