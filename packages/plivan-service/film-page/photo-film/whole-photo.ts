import type { Box } from '@plivan/ui/overlays/canvas.ts'
import { contextOf } from './canvas-of.ts'
import type { Photo } from './open-photo.ts'
import { FAR, type Stage } from './stage.ts'

/**
 * If a photo is this many times wider or taller than the film, filling the frame could crop the
 * product.
 */
const FITS_BADLY = 1.7
/** How much of the film's width the product may take. */
const PRODUCT_SHARE = 0.92
/** The surroundings are drawn at a tenth of their size, since they are out of focus. */
const SOFT = 0.1
const BLUR = 0.09
/** The share of the photo at each edge that is stretched over the space beyond it. */
const EDGE = 0.04
/** The share of the photo at each end that fades into that space. */
const FEATHER = 0.2

/** Whether a photo can fill the picture and still show what it is about. */
export function fillsFrame({ width, height, isFar }: Stage, { picture }: Photo) {
  const ratio = picture.width / picture.height / (width / height)
  return !isFar && Math.max(ratio, 1 / ratio) < FITS_BADLY
}

/** Fills the frame with a photo of a different shape by extending its edges out of focus. */
export function wholePhoto(stage: Stage, photo: Photo) {
  const { context, width, height } = stage
  const place = placeOf(stage, photo)
  const behind = surroundings(stage, photo.picture, place)
  const sharp = feathered(photo.picture, place, {
    isDown: place.h < height,
    isAcross: place.h >= height || place.w < width,
  })
  return (nearer: number) => {
    // Everything is scaled around the photo's middle, so that its edges still meet the
    // surroundings.
    const draw = (picture: OffscreenCanvas, x: number, y: number, w: number, h: number) =>
      context.drawImage(
        picture,
        place.x + nearer * (x - place.x),
        place.y + nearer * (y - place.y),
        nearer * w,
        nearer * h,
      )
    context.imageSmoothingQuality = 'high'
    draw(behind, 0, 0, width, height)
    draw(sharp, place.x - place.w / 2, place.y - place.h / 2, place.w, place.h)
  }
}

/** The middle of the photo, and its size. */
type Place = Box

/** Places the photo as close as possible without cutting off the product. */
function placeOf(
  { width, height, isWide, isBelow, isFar, spot }: Stage,
  { picture, product }: Photo,
): Place {
  const fit = Math.min(width / picture.width, height / picture.height)
  const cover = Math.max(width / picture.width, height / picture.height)
  const [from, to] = product
  const near = isWide ? fit : (PRODUCT_SHARE * width) / ((to - from) * picture.width)
  const scale = isFar ? FAR * fit : Math.min(cover, Math.max(fit, near))
  const [w, h] = [scale * picture.width, scale * picture.height]
  const wanted = isWide ? spot.x : width / 2 - ((from + to) / 2 - 0.5) * w
  return {
    w,
    h,
    x: covering(wanted, w, width),
    y: covering((isBelow ? 0.42 : 0.58) * height, h, height),
  }
}

/** Moves the middle of something that is longer than the frame, so that it leaves no gap. */
const covering = (middle: number, length: number, frame: number) =>
  length < frame ? middle : Math.min(length / 2, Math.max(frame - length / 2, middle))

/** The photo out of focus, with its outermost rows or columns stretched to the edges of the frame. */
function surroundings({ width, height }: Stage, picture: OffscreenCanvas, { x, y, w, h }: Place) {
  const blur = BLUR * SOFT * Math.max(width, height)
  const margin = Math.ceil(3 * blur)
  const [wide, high] = [Math.ceil(SOFT * width), Math.ceil(SOFT * height)]
  const whole = new OffscreenCanvas(wide + 2 * margin, high + 2 * margin)
  const drawn = contextOf(whole, { alpha: false })
  drawn.setTransform(SOFT, 0, 0, SOFT, margin, margin)
  const [left, top] = [x - w / 2, y - h / 2]
  const [across, down] = [EDGE * picture.width, EDGE * picture.height]
  const far = 2 * Math.max(width, height)
  // The blur also uses pixels just outside the frame.
  const aside = margin / SOFT
  const [wider, higher] = [w + 2 * aside, h + 2 * aside]
  const strip = (from: Box, to: Box) =>
    drawn.drawImage(picture, from.x, from.y, from.w, from.h, to.x, to.y, to.w, to.h)
  for (const end of [0, 1]) {
    const column = { x: end * (picture.width - across), y: 0, w: across, h: picture.height }
    const beside = end ? left + w : left - far
    strip(column, { x: beside, y: top - aside, w: far, h: higher })
  }
  for (const end of [0, 1]) {
    const row = { x: 0, y: end * (picture.height - down), w: picture.width, h: down }
    strip(row, { x: left - aside, y: end ? top + h : top - far, w: wider, h: far })
  }
  drawn.drawImage(picture, left, top, w, h)
  const behind = new OffscreenCanvas(wide, high)
  const soft = contextOf(behind, { alpha: false })
  soft.filter = `blur(${blur}px)`
  soft.drawImage(whole, -margin, -margin)
  return behind
}

function feathered(
  picture: OffscreenCanvas,
  { w, h }: Place,
  { isDown, isAcross }: { isDown: boolean; isAcross: boolean },
) {
  const sharp = new OffscreenCanvas(Math.ceil(w), Math.ceil(h))
  const context = contextOf(sharp)
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, sharp.width, sharp.height)
  context.globalCompositeOperation = 'destination-in'
  const fade = (right: number, bottom: number) => {
    const edges = context.createLinearGradient(0, 0, right, bottom)
    edges.addColorStop(0, 'transparent')
    edges.addColorStop(FEATHER, 'black')
    edges.addColorStop(1 - FEATHER, 'black')
    edges.addColorStop(1, 'transparent')
    context.fillStyle = edges
    context.fillRect(0, 0, sharp.width, sharp.height)
  }
  if (isDown) fade(0, sharp.height)
  if (isAcross) fade(sharp.width, 0)
  return sharp
}
