import type { Wishes } from './order.ts'

const SHAPE_WORDS = { '1:1': 'square', '16:9': 'wide', '4:5': 'portrait', '9:16': 'upright' }
const TONE_WORDS = {
  light: 'brighter',
  dark: 'darker',
  warm: 'in warmer light',
  cool: 'in cooler light',
}
const PACE_WORDS = { slow: 'slower', fast: 'faster' }

/** Such as "square, 10 seconds". */
export const wishesInWords = (wishes: Wishes) => wordsForWishes(wishes).join(', ')

export function wordsForWishes(wishes: Wishes): string[] {
  const { lines, ending, name, shop, place, price, seconds, shape, music, tone, pace, isNear } =
    wishes
  return [
    lines && (lines.length > 0 ? lines.map((line) => `“${line}”`).join(' ') : 'no words'),
    ending && `“${ending}” at the end`,
    ending === '' && 'no call at the end',
    name !== undefined && (name ? `called “${name}”` : 'no name at the end'),
    shop !== undefined && (shop ? `by “${shop}”` : 'no shop’s name'),
    place && `words ${place === 'middle' ? 'in' : 'at'} the ${place}`,
    price && `price ${price}`,
    shape && SHAPE_WORDS[shape],
    seconds && `${seconds} seconds`,
    music === null ? 'no music' : music && `${music} music`,
    tone && TONE_WORDS[tone],
    pace && PACE_WORDS[pace],
    isNear !== undefined && (isNear ? 'closer' : 'from further away'),
    price === '' && 'without the price',
  ].flatMap((words) => words || [])
}
