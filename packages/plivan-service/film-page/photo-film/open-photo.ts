import type { Box } from '@plivan/ui/overlays/canvas.ts'
import { FilmProblem } from '../../src/films/film-problem.ts'

/** No film shows more of a photo than this, and larger ones take longer to draw. */
const SIDE_MAX = 2000
/** Behind a product that was cut out. A white one can still be seen on it. */
const BACKGROUND = '#e9e5de'
/** Where the product stands is told from a small copy. */
const SMALL = 48

export interface Photo {
  picture: OffscreenCanvas
  width: number
  height: number
  /** Its upper edge is light, so that dark words can be read on it. */
  isLight: boolean
  /** Where the product most likely is, in parts of the photo. */
  product: Box
}

/** Reads a photo and finds out where its product is. */
export async function openPhoto(address: string): Promise<Photo> {
  const image = new Image()
  image.src = address
  await image.decode().catch(() => {
    throw new FilmProblem('The product’s photo could not be read.')
  })
  const { naturalWidth, naturalHeight } = image
  const scale = Math.min(1, SIDE_MAX / Math.max(naturalWidth, naturalHeight))
  const width = Math.max(1, Math.round(naturalWidth * scale))
  const height = Math.max(1, Math.round(naturalHeight * scale))
  const picture = new OffscreenCanvas(width, height)
  const context = contextOf(picture)
  context.fillStyle = BACKGROUND
  context.fillRect(0, 0, width, height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(image, 0, 0, width, height)

  return { picture, width, height, ...lookAt(picture) }
}

function smallCopy(picture: OffscreenCanvas) {
  const context = contextOf(new OffscreenCanvas(SMALL, SMALL))
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, SMALL, SMALL)
  return context.getImageData(0, 0, SMALL, SMALL)
}

export function contextOf(canvas: OffscreenCanvas) {
  const context = canvas.getContext('2d', { willReadFrequently: true })
  if (!context) throw new Error('There is no canvas to draw the film on')
  return context
}

/** What differs from the edges of a photo, most of all near its middle, is what it shows. */
function lookAt(picture: OffscreenCanvas): Pick<Photo, 'isLight' | 'product'> {
  const { data } = smallCopy(picture)
  const colour = (x: number, y: number) =>
    [0, 1, 2].map((channel) => data[4 * (y * SMALL + x) + channel] ?? 0)
  const columns = Array.from({ length: SMALL }, () => 0)
  const rows = Array.from({ length: SMALL }, () => 0)
  for (let y = 0; y < SMALL; y += 1) {
    for (let x = 0; x < SMALL; x += 1) {
      const edges = [colour(0, y), colour(SMALL - 1, y), colour(x, 0), colour(x, SMALL - 1)]
      const differs = Math.min(...edges.map((edge) => distance(colour(x, y), edge)))
      const weight = differs > GRAIN ? differs * nearMiddle(x) * nearMiddle(y) : 0
      columns[x] = (columns[x] ?? 0) + weight
      rows[y] = (rows[y] ?? 0) + weight
    }
  }
  const [left, right] = spanOf(columns)
  const [top, bottom] = spanOf(rows)
  const above = columns.flatMap((_, x) => colour(x, 0))
  return {
    isLight: above.reduce((sum, value) => sum + value, 0) / above.length > LIGHT,
    product: { x: left, y: top, w: right - left, h: bottom - top },
  }
}

/** Smaller differences are not yet another thing. */
const GRAIN = 18
/** Dark words are read more easily from here on. */
const LIGHT = 165

const nearMiddle = (place: number) => Math.sin((Math.PI * (place + 0.5)) / SMALL)

const distance = (one: number[], other: number[]) =>
  Math.hypot(...one.map((value, channel) => value - (other[channel] ?? 0)))

/** Nearly all of the weight lies between these two, in parts of the whole. */
function spanOf(weights: number[]): [number, number] {
  const whole = weights.reduce((sum, weight) => sum + weight, 0)
  if (whole === 0) return [0.2, 0.8]
  let sum = 0
  let start = 0
  for (const [at, weight] of weights.entries()) {
    if (sum < 0.02 * whole) start = at
    sum += weight
    if (sum > 0.98 * whole) return [start / weights.length, (at + 1) / weights.length]
  }
  return [0.2, 0.8]
}
