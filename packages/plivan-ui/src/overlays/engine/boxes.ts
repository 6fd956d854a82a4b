import { type Box, CH, CW } from '../entry/canvas.ts'
import type { AnalysedBox } from './layout.ts'

export const toBox = ([x, y, w, h]: AnalysedBox): Box => ({
  x: x * CW,
  y: y * CH,
  w: w * CW,
  h: h * CH,
})

export const areaOf = ({ w, h }: Box) => w * h

export const CANVAS_AREA = CW * CH

export const rightOf = ({ x, w }: Box) => x + w
export const bottomOf = ({ y, h }: Box) => y + h

/** The smallest box that contains all the boxes, or null if there are none. */
export function around(boxes: readonly Box[]): Box | null {
  if (!boxes.length) return null
  const x = Math.min(...boxes.map((box) => box.x))
  const y = Math.min(...boxes.map((box) => box.y))
  return {
    x,
    y,
    w: Math.max(...boxes.map(rightOf)) - x,
    h: Math.max(...boxes.map(bottomOf)) - y,
  }
}

/** The area that both boxes cover, or null if they do not overlap. */
export function shared(a: Box, b: Box): Box | null {
  const x = Math.max(a.x, b.x)
  const y = Math.max(a.y, b.y)
  const w = Math.min(rightOf(a), rightOf(b)) - x
  const h = Math.min(bottomOf(a), bottomOf(b)) - y
  return w > 0 && h > 0 ? { x, y, w, h } : null
}

export const largest = (boxes: readonly Box[]) =>
  boxes.reduce<Box | null>((best, box) => (best && areaOf(best) >= areaOf(box) ? best : box), null)
