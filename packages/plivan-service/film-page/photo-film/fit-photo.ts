import type { Box } from '@plivan/ui/overlays/canvas.ts'
import { contextOf, type Photo } from './open-photo.ts'

/** The product needs some air around it. */
const AIR = 1.1
/** The camera comes nearer, which must not blur the picture. */
const FINER = 1.15
/** Where a photo ends it becomes its own continuation, over this part of its length. */
const SOFT = 0.12
/** The edge of a photo that is continued, as a part of its length. */
const EDGE = 0.03

/**
 * Puts a photo of any shape into a box, so that the product stands whole in the free part of it. What
 * the photo does not cover continues the colours of its edges.
 */
export function fitPhoto(photo: Photo, box: Box, free: Box = box): Photo {
  const { picture, product } = photo
  const across = placeAlong(photo.width, [product.x, product.w], box.w, [free.x - box.x, free.w])
  const down = placeAlong(photo.height, [product.y, product.h], box.h, [free.y - box.y, free.h])
  const filling = Math.max(box.w / photo.width, box.h / photo.height)
  // A photo that has the box for itself reaches from side to side at least.
  const least = free === box ? Math.min(box.w / photo.width, box.h / photo.height) : 0
  const scale = Math.max(least, Math.min(filling, across.scaleMax, down.scaleMax))
  const [x, w] = across.at(scale)
  const [y, h] = down.at(scale)

  const fitted = new OffscreenCanvas(Math.round(box.w * FINER), Math.round(box.h * FINER))
  const context = contextOf(fitted)
  context.imageSmoothingQuality = 'high'
  context.scale(fitted.width / box.w, fitted.height / box.h)
  const sides = {
    left: x > 0.5,
    right: x + w < box.w - 0.5,
    top: y > 0.5,
    bottom: y + h < box.h - 0.5,
  }
  const isCovered = !Object.values(sides).includes(true)
  if (!isCovered) context.drawImage(continued(photo, { x, y, w, h }, box), 0, 0, box.w, box.h)
  context.drawImage(isCovered ? picture : softened(photo, sides), x, y, w, h)
  return {
    picture: fitted,
    width: fitted.width,
    height: fitted.height,
    isLight: photo.isLight,
    product: {
      x: (x + product.x * w) / box.w,
      y: (y + product.y * h) / box.h,
      w: (product.w * w) / box.w,
      h: (product.h * h) / box.h,
    },
  }
}

type Span = readonly [start: number, size: number]

/** One direction: how large the photo may be there, and where it then begins. */
function placeAlong(length: number, product: Span, room: number, free: Span) {
  return {
    scaleMax: free[1] / (AIR * product[1] * length),
    at(scale: number): Span {
      const size = length * scale
      const middle = free[0] + free[1] / 2 - (product[0] + product[1] / 2) * size
      // It covers the room if it can, but the product stays within the free part.
      const covering = Math.min(
        Math.max(0, room - size),
        Math.max(Math.min(0, room - size), middle),
      )
      const first = free[0] - product[0] * size
      const last = free[0] + free[1] - (product[0] + product[1]) * size
      return [first > last ? covering : Math.min(last, Math.max(first, covering)), size]
    },
  }
}

/** The edges of the photo, drawn out to the edges of the box. */
function continued({ picture, width, height }: Photo, { x, y, w, h }: Box, box: Box) {
  const drawn = new OffscreenCanvas(Math.ceil(box.w / 2), Math.ceil(box.h / 2))
  const context = contextOf(drawn)
  context.scale(drawn.width / box.w, drawn.height / box.h)
  const parts = (length: number, start: number, size: number, room: number) => [
    { from: 0, take: EDGE * length, to: 0, fill: start },
    { from: 0, take: length, to: start, fill: size },
    { from: (1 - EDGE) * length, take: EDGE * length, to: start + size, fill: room - start - size },
  ]
  for (const column of parts(width, x, w, box.w)) {
    for (const row of parts(height, y, h, box.h)) {
      if (column.fill <= 0 || row.fill <= 0) continue
      const source = [column.from, row.from, column.take, row.take] as const
      context.drawImage(
        picture,
        ...source,
        column.to - 1,
        row.to - 1,
        column.fill + 2,
        row.fill + 2,
      )
    }
  }
  const blurred = new OffscreenCanvas(drawn.width, drawn.height)
  const soft = Math.round(Math.min(drawn.width, drawn.height) / 16)
  const over = contextOf(blurred)
  over.filter = `blur(${soft}px)`
  // Beyond its edges a picture is dark, which would be seen.
  const [wide, high] = [drawn.width + 4 * soft, drawn.height + 4 * soft]
  over.drawImage(drawn, -2 * soft, -2 * soft, wide, high)
  return blurred
}

type Side = 'left' | 'right' | 'top' | 'bottom'

/** The photo, fading away at the sides that are continued. */
function softened({ picture, width, height }: Photo, sides: Record<Side, boolean>) {
  const soft = new OffscreenCanvas(width, height)
  const context = contextOf(soft)
  context.drawImage(picture, 0, 0)
  context.globalCompositeOperation = 'destination-in'
  const ends = {
    left: [width, 0],
    right: [-width, 0],
    top: [0, height],
    bottom: [0, -height],
  } as const
  for (const side of ['left', 'right', 'top', 'bottom'] as const) {
    if (!sides[side]) continue
    const [across, down] = ends[side]
    const [x, y] = [across < 0 ? width : 0, down < 0 ? height : 0]
    const fade = context.createLinearGradient(x, y, x + SOFT * across, y + SOFT * down)
    fade.addColorStop(0, 'rgb(0 0 0 / 0)')
    fade.addColorStop(1, '#000')
    context.fillStyle = fade
    context.fillRect(0, 0, width, height)
  }
  return soft
}
