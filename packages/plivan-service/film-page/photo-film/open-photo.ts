import type { Manner } from '../../src/films/film-job.ts'
import { FilmProblem } from '../../src/films/film-problem.ts'
import { contextOf } from './canvas-of.ts'
import { cutOut } from './cut-out.ts'

/** In pixels. No film shows more detail than this, and larger photos take longer to draw. */
const SIDE_MAX = 1440
/** From this share of transparent pixels on, a picture is a product without a background. */
const CLEAR_SHARE = 0.004
const SMALL = 64
/** The aspect ratio to which wider photos are cropped, unless the film is wider itself. */
const USUAL_RATIO = 1.25

export interface Photo {
  picture: OffscreenCanvas
  /** Whether the picture shows only the product, which can then be placed in any room. */
  isAlone: boolean
  /** Where the product begins and ends, as shares of the picture's width. */
  product: readonly [from: number, to: number]
}

const ALL = [0, 1] as const

/** Tints for a photo that keeps its own background, instead of a room of the right tone. */
const LIGHT: Record<NonNullable<Manner['tone']>, string> = {
  light: 'rgb(255 255 255 / .8)',
  dark: 'rgb(0 0 0 / .7)',
  warm: 'rgb(255 140 40 / .5)',
  cool: 'rgb(40 130 255 / .5)',
}

/** Reads a photo, and cuts its product out of a plain background. */
export async function openPhoto(
  address: string,
  filmRatio: number,
  tone: Manner['tone'],
): Promise<Photo> {
  const picture = await readPicture(address)
  if (clearShare(picture) > CLEAR_SHARE)
    return { picture: trimmed(picture), isAlone: true, product: ALL }
  const product = cutOut(picture)
  if (product) return { picture: trimmed(product), isAlone: true, product: ALL }
  const middle = withoutSides(picture, Math.max(USUAL_RATIO, filmRatio))
  if (tone) {
    const lit = contextOf(middle)
    lit.globalCompositeOperation = 'soft-light'
    lit.fillStyle = LIGHT[tone]
    lit.fillRect(0, 0, middle.width, middle.height)
  }
  return { picture: middle, isAlone: false, product: spanOf(columnsOf(middle)) }
}

/** Crops the sides of a wide photo, which would only make its product small. */
function withoutSides(picture: OffscreenCanvas, ratio: number) {
  const width = Math.min(picture.width, Math.round(ratio * picture.height))
  const from = middleOf(picture) * picture.width - width / 2
  const cut = new OffscreenCanvas(width, picture.height)
  contextOf(cut).drawImage(picture, -Math.max(0, Math.min(picture.width - width, from)), 0)
  return cut
}

/**
 * How much of the product each column of a photo shows, judged by how much it differs from the rest
 * of its rows.
 */
function columnsOf(picture: OffscreenCanvas) {
  const data = smallCopy(picture)
  const columns = new Float32Array(SMALL)
  for (let row = 0; row < SMALL; row += 1) {
    for (const channel of [0, 1, 2]) {
      const values = Array.from(columns, (_, x) => data[4 * (row * SMALL + x) + channel] ?? 0)
      const usual = values.toSorted((one, other) => one - other)[SMALL / 2] ?? 0
      for (const [x, value] of values.entries())
        columns[x] = (columns[x] ?? 0) + Math.abs(value - usual)
    }
  }
  const least = Math.min(...columns)
  return Array.from(columns, (value) => value - least + 1)
}

/** Where the product begins and ends. Ignores a few percent on either side, which may be noise. */
function spanOf(weights: readonly number[]) {
  const total = weights.reduce((sum, weight) => sum + weight, 0)
  let sum = 0
  const reached = weights.map((weight) => (sum += weight) / total)
  const from = reached.findIndex((share) => share > 0.06)
  const to = reached.findIndex((share) => share > 0.94) + 1
  return [from / SMALL, to / SMALL] as const
}

function middleOf(picture: OffscreenCanvas) {
  const weights = columnsOf(picture)
  const total = weights.reduce((sum, weight) => sum + weight, 0)
  return weights.reduce((sum, weight, x) => sum + (weight * (x + 0.5)) / SMALL, 0) / total
}

export async function readPicture(address: string) {
  const image = new Image()
  image.src = address
  await image.decode().catch(() => {
    throw new FilmProblem('The product’s photo could not be read.')
  })
  // An SVG may have no size of its own.
  const [wide, high] = [image.naturalWidth || SIDE_MAX, image.naturalHeight || SIDE_MAX]
  const scale = Math.min(1, SIDE_MAX / Math.max(wide, high))
  const picture = new OffscreenCanvas(
    Math.max(1, Math.round(wide * scale)),
    Math.max(1, Math.round(high * scale)),
  )
  const context = contextOf(picture)
  context.imageSmoothingQuality = 'high'
  context.drawImage(image, 0, 0, picture.width, picture.height)
  return picture
}

const smallCopy = (picture: OffscreenCanvas) => {
  const context = contextOf(new OffscreenCanvas(SMALL, SMALL))
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, SMALL, SMALL)
  return context.getImageData(0, 0, SMALL, SMALL).data
}

const clearShare = (picture: OffscreenCanvas) =>
  smallCopy(picture).filter((value, at) => at % 4 === 3 && value < 20).length / SMALL ** 2

/** Crops the transparent edges. */
function trimmed(picture: OffscreenCanvas) {
  const { width, height } = picture
  const { data } = contextOf(picture).getImageData(0, 0, width, height)
  let [left, top, right, bottom] = [width, height, 0, 0]
  for (let y = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      if ((data[4 * (y * width + x) + 3] ?? 0) < 24) continue
      left = Math.min(left, x)
      right = Math.max(right, x + 1)
      top = Math.min(top, y)
      bottom = Math.max(bottom, y + 1)
    }
  }
  const cut = new OffscreenCanvas(Math.max(1, right - left), Math.max(1, bottom - top))
  contextOf(cut).drawImage(picture, -left, -top)
  return cut
}

/** The average colour of a picture, without its transparent parts. */
export function colourOf(picture: OffscreenCanvas): [number, number, number] {
  const data = smallCopy(picture)
  const sums: [number, number, number] = [0, 0, 0]
  let count = 0
  for (let at = 0; at < data.length; at += 4) {
    if ((data[at + 3] ?? 0) < 200) continue
    count += 1
    for (const channel of [0, 1, 2] as const) sums[channel] += data[at + channel] ?? 0
  }
  return [sums[0] / (count || 1), sums[1] / (count || 1), sums[2] / (count || 1)]
}
