import type { Room } from '../../src/media/made/rooms.ts'
import { contextOf } from './canvas-of.ts'
import type { Photo } from './open-photo.ts'

type Context = OffscreenCanvasRenderingContext2D

/** An object in a room. */
interface Prop {
  /** Width divided by height. */
  ratio: number
  /**
   * Draws the object with its foot at a point. `glance`, from 0 to 1, moves a reflection across it.
   */
  draw: (context: Context, at: Standing, glance?: number) => void
}

interface Standing {
  /** The middle of the object's foot. */
  x: number
  y: number
  height: number
  /** Opacity, 1 by default. */
  alpha?: number
}

/** Shadows are soft, so they can be drawn small and then enlarged. */
const SHADOW_SCALE = 0.25
const GLANCE_SCALE = 0.3
const PRINT_BORDER = 0.035

interface Making {
  photo: Photo
  room: Room
  /** The largest height at which the object is drawn, in pixels. */
  height: number
  blur?: number
}

/** Turns a photo into an object in a room: the product itself, or a print of the whole photo. */
export function makeProp({ photo, room, height, blur = 0 }: Making): Prop {
  const source = photo.isAlone ? photo.picture : printOf(photo.picture)
  const ratio = source.width / source.height
  const margin = Math.ceil(3 * blur)
  const [w, h] = [Math.round(height * ratio), Math.round(height)]
  const body = new OffscreenCanvas(w + 2 * margin, h + 2 * margin)
  const context = contextOf(body)
  context.imageSmoothingQuality = 'high'
  if (blur > 0) context.filter = `blur(${blur}px)`
  context.drawImage(source, margin, margin, w, h)
  context.filter = 'none'
  shade(context, room)
  const shadow = shadowOf(source, ratio, height, room)
  const lit = contextOf(
    new OffscreenCanvas(
      Math.ceil(GLANCE_SCALE * body.width),
      Math.ceil(GLANCE_SCALE * body.height),
    ),
  )

  return {
    ratio,
    draw(onto, { x, y, height: shown, alpha = 1 }, glance) {
      const scale = shown / h
      onto.globalAlpha = alpha
      const size = scale / SHADOW_SCALE
      onto.drawImage(
        shadow.canvas,
        x - shadow.x * size,
        y - shadow.y * size,
        shadow.canvas.width * size,
        shadow.canvas.height * size,
      )
      const [left, top] = [x - (w / 2 + margin) * scale, y - (h + margin) * scale]
      const [wide, high] = [body.width * scale, body.height * scale]
      onto.drawImage(body, left, top, wide, high)
      if (glance !== undefined)
        onto.drawImage(glanceOn(lit, body, glance, room), left, top, wide, high)
      onto.globalAlpha = 1
    },
  }
}

/** A photo on paper, which leans against the wall. */
function printOf(picture: OffscreenCanvas) {
  const border = Math.round(PRINT_BORDER * Math.max(picture.width, picture.height))
  const print = new OffscreenCanvas(picture.width + 2 * border, picture.height + 2 * border)
  const context = contextOf(print)
  context.fillStyle = '#fbf8f2'
  context.beginPath()
  context.roundRect(0, 0, print.width, print.height, border / 3)
  context.fill()
  context.drawImage(picture, border, border)
  return print
}

/** Tints an object with the colours of its room: the wall's from above, the floor's from below. */
function shade(context: Context, { wall, floor, isDark }: Room) {
  const { width, height } = context.canvas
  context.globalCompositeOperation = 'source-atop'
  const tint = context.createLinearGradient(0, 0, 0, height)
  tint.addColorStop(0, wall)
  tint.addColorStop(1, floor)
  context.globalAlpha = isDark ? 0.2 : 0.07
  context.fillStyle = tint
  context.fillRect(0, 0, width, height)
  // The light comes from the left.
  const side = context.createLinearGradient(0, 0, width, 0.35 * height)
  side.addColorStop(0, 'rgb(255 246 226 / .16)')
  side.addColorStop(0.45, 'rgb(255 246 226 / 0)')
  side.addColorStop(1, isDark ? 'rgb(10 4 12 / .5)' : 'rgb(50 25 15 / .2)')
  context.globalAlpha = 1
  context.fillStyle = side
  context.fillRect(0, 0, width, height)
  context.globalCompositeOperation = 'source-over'
}

/** Draws a soft reflection that moves across the object, but not beyond its outline. */
function glanceOn(lit: Context, body: OffscreenCanvas, glance: number, { isDark }: Room) {
  const { width, height } = lit.canvas
  lit.globalCompositeOperation = 'copy'
  lit.drawImage(body, 0, 0, width, height)
  lit.globalCompositeOperation = 'source-in'
  const middle = (1.8 * glance - 0.4) * width
  const reach = 0.3 * width
  const light = lit.createLinearGradient(middle - reach, 0, middle + reach, 0.4 * reach)
  light.addColorStop(0, 'rgb(255 244 220 / 0)')
  light.addColorStop(0.5, `rgb(255 244 220 / ${isDark ? 0.34 : 0.26})`)
  light.addColorStop(1, 'rgb(255 244 220 / 0)')
  lit.fillStyle = light
  lit.fillRect(0, 0, width, height)
  return lit.canvas
}

/** The shadow on the floor: dark under the object, with its outline stretched away from the light. */
function shadowOf(source: OffscreenCanvas, ratio: number, height: number, { isDark }: Room) {
  const h = height * SHADOW_SCALE
  const w = h * ratio
  const canvas = new OffscreenCanvas(Math.ceil(2.2 * w + 1.3 * h), Math.ceil(0.55 * h + 0.2 * w))
  const context = contextOf(canvas)
  const x = 0.8 * w + 0.1 * h
  const y = canvas.height - 0.1 * h - 0.06 * w
  const foot = footOf(source)

  const outline = contextOf(new OffscreenCanvas(Math.ceil(w), Math.ceil(h)))
  outline.drawImage(source, 0, 0, w, h)
  outline.globalCompositeOperation = 'source-in'
  outline.fillStyle = isDark ? '#050206' : '#2a1408'
  outline.fillRect(0, 0, w, h)
  context.filter = `blur(${(0.028 * h).toFixed(1)}px)`
  context.globalAlpha = isDark ? 0.5 : 0.3
  context.setTransform(1, 0, -0.8, 0.26, x, y)
  context.drawImage(outline.canvas, -w / 2, -h)

  context.setTransform(1, 0, 0, 1, x + (foot.middle - 0.5) * w, y - 0.012 * h)
  context.globalAlpha = isDark ? 0.75 : 0.5
  context.fillStyle = isDark ? '#050206' : '#2a1408'
  context.filter = `blur(${(0.016 * h + 0.012 * w).toFixed(1)}px)`
  context.beginPath()
  context.ellipse(0.01 * w, 0, 0.53 * foot.width * w, 0.02 * h + 0.03 * foot.width * w, 0, 0, 7)
  context.fill()
  return { canvas, x, y }
}

/** The middle and the width of an object's foot, as shares of the object's width. */
function footOf(source: OffscreenCanvas) {
  const { width, height } = source
  const rows = Math.max(1, Math.round(0.05 * height))
  const { data } = contextOf(source).getImageData(0, height - rows, width, rows)
  let [left, right] = [width, 0]
  for (let at = 3; at < data.length; at += 4) {
    if ((data[at] ?? 0) < 128) continue
    const x = ((at - 3) / 4) % width
    left = Math.min(left, x)
    right = Math.max(right, x)
  }
  return right > left
    ? { middle: (left + right) / 2 / width, width: (right - left) / width }
    : { middle: 0.5, width: 0.8 }
}
