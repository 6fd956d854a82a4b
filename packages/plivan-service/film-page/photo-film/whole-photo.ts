import { contextOf } from './canvas-of.ts'
import type { Photo } from './open-photo.ts'
import type { Stage } from './stage.ts'

/** A photo that is so much wider or taller than the film would lose its product at the edges. */
const FITS_BADLY = 1.7
const SOFT = 0.1

/** Whether a photo can fill the picture and still show what it is about. */
export function fillsFrame({ width, height }: Stage, { picture }: Photo) {
  const ratio = picture.width / picture.height / (width / height)
  return Math.max(ratio, 1 / ratio) < FITS_BADLY
}

/** Shows all of a photo, before a soft copy of itself.. */
export function wholePhoto(stage: Stage, { picture }: Photo) {
  const { context, width, height, isWide, spot } = stage
  const behind = new OffscreenCanvas(Math.ceil(SOFT * width), Math.ceil(SOFT * height))
  const soft = contextOf(behind, { alpha: false })
  const cover = 1.2 * Math.max(behind.width / picture.width, behind.height / picture.height)
  const [wide, high] = [cover * picture.width, cover * picture.height]
  soft.filter = `blur(${0.05 * behind.width}px) brightness(.62)`
  soft.drawImage(picture, (behind.width - wide) / 2, (behind.height - high) / 2, wide, high)

  const free = isWide ? { w: 0.5 * width, h: 0.84 * height } : { w: width, h: 0.62 * height }
  const fit = Math.min(free.w / picture.width, free.h / picture.height)
  const middle = isWide ? { x: spot.x, y: 0.5 * height } : { x: 0.5 * width, y: 0.6 * height }
  return (nearer: number) => {
    context.imageSmoothingQuality = 'high'
    context.drawImage(behind, 0, 0, width, height)
    const [w, h] = [nearer * fit * picture.width, nearer * fit * picture.height]
    context.drawImage(picture, middle.x - w / 2, middle.y - h / 2, w, h)
  }
}
