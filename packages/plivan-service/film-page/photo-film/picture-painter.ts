import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { PhotoFilmJob, PictureScene } from '../../src/films/film-job.ts'
import type { LightKind } from './light.ts'
import type { Photo } from './open-photo.ts'
import { makeProp } from './prop.ts'
import type { Backing } from './scenery.ts'
import { drawShade } from './shot-painters.ts'
import { FAR, type Stage } from './stage.ts'
import { fillsFrame, wholePhoto } from './whole-photo.ts'

interface Setting {
  light: LightKind
  backing: Backing
  /** The share of the available space that the product fills. */
  size: number
  /** The number of additional copies of the product. */
  others: number
}

const SETTINGS: Record<PictureScene, Setting> = {
  studio: { light: 'blinds', backing: 'none', size: 1, others: 0 },
  room: { light: 'window', backing: 'arch', size: 0.84, others: 0 },
  close: { light: 'leaves', backing: 'none', size: 1.5, others: 0 },
  gift: { light: 'lamp', backing: 'disc', size: 0.8, others: 0 },
  above: { light: 'leaves', backing: 'none', size: 0.66, others: 2 },
}

/**
 * The scenes in which a photo with its own background fills the picture. The others show a print of
 * the photo, because they would all look the same otherwise.
 */
const FILLED: ReadonlySet<PictureScene> = new Set(['studio', 'close'])
const NEAR = 1.5
/**
 * The share of the cropping that is done at the top of a photo, by the position of the words. It
 * keeps the words from covering the product.
 */
const CUT_ABOVE = { top: 0.3, middle: 0.55, bottom: 0.8 }

/** Draws a still ad: the product in its scene, and the words exactly as they were ordered. */
export function paintPicture(
  stage: Stage,
  photo: Photo | null,
  { scene, look, manner, words }: Pick<PhotoFilmJob, 'scene' | 'look' | 'manner' | 'words'>,
) {
  const { context, width, height, isWide, side, write, besideWords, room: roomAt, scenery } = stage
  const { light, backing, size: usual, others } = SETTINGS[scene]
  const isClose = scene === 'close'
  const isNear = !stage.isFar && (isClose || manner.isNear)
  // Even a close-up can come closer if the operator asks for it.
  const closer = isClose && manner.isNear ? 1.3 : 1
  const size = stage.isFar
    ? FAR * Math.min(1, usual)
    : closer * (isNear ? SETTINGS.close.size : usual)
  // Keeps the line breaks, so that "Valentine’s Day" and "$29" do not become "Day $29".
  const text = words.lines.join('\n')
  const place = words.place ?? 'top'
  const room = roomAt(look)
  const box: Box = isWide
    ? { x: 0.065 * width, y: 0.12 * height, w: 0.38 * width, h: 0.76 * height }
    : {
        x: 0.08 * width,
        y: { top: 0.065, middle: 0.34, bottom: 0.74 }[place] * height,
        w: 0.84 * width,
        h: 0.2 * height,
      }
  // Without words, the product can use the whole picture.
  const beside = isWide && text !== ''
  const middle = beside ? 0.71 * width : 0.5 * width
  const isBelow = text !== '' && !isWide && place === 'bottom'
  const floor = isBelow ? 0.69 * height : (text && !isWide ? 0.9 : 0.84) * height
  const top = text && !isWide && place === 'top' ? 0.29 * height : 0.1 * height
  const free = { w: (beside ? 0.46 : 0.74) * width, h: floor - top }

  const isPlainPhoto = photo !== null && !photo.isAlone && FILLED.has(scene) && !manner.isElsewhere
  const nearer = isNear ? closer * NEAR : 1
  if (isPlainPhoto && !fillsFrame(stage, photo)) wholePhoto(stage, photo)(nearer)
  else if (isPlainPhoto)
    drawWhole(stage, photo, nearer, CUT_ABOVE[text && !isWide ? place : 'middle'])
  else scenery({ room, horizon: floor - 0.1 * side, light, backing, middle })(0, 0.5)
  if (photo && !isPlainPhoto) {
    const ratio = photo.picture.width / photo.picture.height
    // Keeps both earrings of a pair visible, even in a close-up.
    const widest = closer * 2 * (0.97 * width - middle)
    // With the words below it, the frame cuts off the product at the top, but only a little of it.
    const tallest = isNear && isBelow ? closer * 1.1 * floor : Infinity
    const tall = Math.min(size * Math.min(free.h, free.w / ratio), widest / ratio, tallest)
    const stands = isNear && !isBelow ? Math.max(floor, top + tall) : floor
    // A close-up has no room for more copies.
    for (let other = isNear ? 0 : others; other > 0; other -= 1) {
      const hand = other % 2 === 0 ? -1 : 1
      const small = makeProp({ photo, room, height: 0.7 * tall, blur: 0.004 * side })
      const aside = hand * Math.max(0.75 * tall * ratio, 0.24 * free.w)
      const x = besideWords(text, middle + aside, 0.7 * tall * ratio)
      small.draw(context, { x, y: floor - 0.07 * side, height: 0.7 * tall })
    }
    makeProp({ photo, room, height: tall }).draw(
      context,
      { x: besideWords(text, middle, tall * ratio), y: stands, height: tall },
      0.35,
    )
  }
  // In a wide picture, the words are next to the product, as in a film.
  if (isPlainPhoto && text) (isWide ? drawShade : shadeBehind)(stage, place)
  const stood = words.place ?? (isWide || !photo ? 'middle' : 'top')
  const letters = { size: (text.length < 9 ? 1.7 : 1.05) * stage.size, stands: stood }
  const drawWords = write(
    text,
    isPlainPhoto ? stage.onPhoto.ink : room.ink,
    photo ? box : wholeBox(stage),
    letters,
  )
  // Words in the middle lie on the product, which may have their colour.
  if (photo && !isPlainPhoto && !isWide && place === 'middle') {
    context.shadowColor = room.isDark ? room.wall : room.light
    context.shadowBlur = 0.4 * stage.size
    for (let layer = 0; layer < 4; layer += 1) drawWords(9)
    context.shadowColor = 'transparent'
  }
  drawWords(9)
}

const wholeBox = ({ width, height }: Stage): Box => ({
  x: 0.1 * width,
  y: 0.12 * height,
  w: 0.8 * width,
  h: 0.72 * height,
})

function drawWhole(
  { context, width, height }: Stage,
  { picture }: Photo,
  nearer: number,
  cutAbove: number,
) {
  const scale = nearer * Math.max(width / picture.width, height / picture.height)
  const [w, h] = [picture.width * scale, picture.height * scale]
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, (width - w) / 2, (height - h) * cutAbove, w, h)
}

/** White words need a darker photo behind them, and dark ones a lighter one. */
function shadeBehind(
  { context, width, height, onPhoto: { shade: colour } }: Stage,
  place: 'top' | 'middle' | 'bottom',
) {
  const from = place === 'bottom' ? height : 0
  const shade = context.createLinearGradient(0, from, 0, height - from)
  shade.addColorStop(0, `rgb(${colour} / .62)`)
  shade.addColorStop(
    place === 'middle' ? 1 : 0.55,
    `rgb(${colour} / ${place === 'middle' ? 0.35 : 0})`,
  )
  context.fillStyle = shade
  context.fillRect(0, 0, width, height)
}
