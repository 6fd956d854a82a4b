import type { MouseEvent } from 'react'
import { clamp } from '../../../lib/clamp.ts'

/** A place on a picture, in percent of its width and height. */
export interface Point {
  x: number
  y: number
}

/** A press by keyboard has no position, so it counts as the centre. */
export function pressedPoint({ clientX, clientY, detail }: MouseEvent, picture: Element): Point {
  if (detail === 0) return { x: 50, y: 50 }
  const { left, top, width, height } = picture.getBoundingClientRect()
  return { x: percent(clientX - left, width), y: percent(clientY - top, height) }
}

const percent = (way: number, whole: number) => clamp(Math.round((way / whole) * 1000) / 10, 0, 100)
