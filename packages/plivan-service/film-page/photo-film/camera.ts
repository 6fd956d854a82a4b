import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { Room } from '../../src/media/made/rooms.ts'
import type { Photo } from './open-photo.ts'

type Context = OffscreenCanvasRenderingContext2D

/** What a camera sees of a photo: the point in the middle, and how large that is shown. */
export interface View {
  /** In parts of the photo. */
  x: number
  y: number
  /** Pixels of the film for a pixel of the photo. */
  scale: number
}

const middleOf = ({ product: { x, y, w, h } }: Photo) => ({ x: x + w / 2, y: y + h / 2 })

/** Smaller than this, a photo would not fill the box. */
const fillingScale = ({ width, height }: Photo, box: Box) => Math.max(box.w / width, box.h / height)

/** A detail shows so much of the product. */
const DETAIL = 0.78
/** Larger, a photo would look blurred. */
const LARGEST = 2

/** All of a photo that has the shape of the box. */
export const wholeView = (photo: Photo, box: Box): View => ({
  ...middleOf(photo),
  scale: fillingScale(photo, box),
})

/** How much nearer the camera comes within a shot. */
const NEARER = 0.1

export const nearing = (view: View, part: number): View => ({
  ...view,
  scale: view.scale * (1 + NEARER * part),
})

/** Ways to pass over a product, in parts of it. */
const WAYS = [
  { from: [0.3, 0.3], to: [0.62, 0.42] },
  { from: [0.72, 0.66], to: [0.42, 0.5] },
  { from: [0.5, 0.72], to: [0.5, 0.3] },
  { from: [0.66, 0.3], to: [0.34, 0.44] },
] as const

/** A detail of the product. `part` tells how far the camera has come. */
export function closeView(photo: Photo, box: Box, way: number, part: number): View {
  const { product } = photo
  const { from, to } = WAYS[way % WAYS.length] ?? WAYS[0]
  const [x, y] = [from[0] + (to[0] - from[0]) * part, from[1] + (to[1] - from[1]) * part]
  const scale = detailScale(photo, box)
  return { x: product.x + x * product.w, y: product.y + y * product.h, scale }
}

function detailScale(photo: Photo, box: Box) {
  const { product, width, height } = photo
  const detail = Math.max(
    box.w / (product.w * width * DETAIL),
    box.h / (product.h * height * DETAIL * 1.6),
  )
  return Math.max(1.2 * fillingScale(photo, box), Math.min(detail, LARGEST))
}

/** Shows a photo in a box, which it always fills. */
export function drawPhoto(context: Context, photo: Photo, box: Box, view: View) {
  const { picture, width, height } = photo
  const scale = Math.max(view.scale, fillingScale(photo, box))
  const [w, h] = [width * scale, height * scale]
  const x = Math.max(box.x + box.w - w, Math.min(box.x, box.x + box.w / 2 - view.x * w))
  const y = Math.max(box.y + box.h - h, Math.min(box.y, box.y + box.h / 2 - view.y * h))
  context.drawImage(picture, x, y, w, h)
}

/** Paints the wall of a room, on which light falls. */
export function drawWall(context: Context, { x, y, w, h }: Box, { wall, light }: Room) {
  const side = Math.max(w, h)
  const shine = context.createRadialGradient(
    x + w / 2,
    y + 0.6 * h,
    0,
    x + w / 2,
    y + 0.6 * h,
    0.75 * side,
  )
  shine.addColorStop(0, light)
  shine.addColorStop(1, wall)
  context.fillStyle = shine
  context.fillRect(x, y, w, h)
}
