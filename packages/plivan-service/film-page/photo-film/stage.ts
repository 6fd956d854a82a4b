import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { Manner, PhotoFilmJob } from '../../src/films/film-job.ts'
import { type Room, ROOMS } from '../../src/media/made/rooms.ts'
import { colourOf, type Photo } from './open-photo.ts'
import { mixed, openSceneries } from './scenery.ts'
import { drawText, lettersOf, type Placing, setText } from './set-words.ts'

/**
 * Draws one frame of a shot. `part` goes from 0 to 1 during the shot, and `read` is the time since
 * its words appeared, in seconds.
 */
export type DrawShot = (part: number, read: number) => void

/** The scale of a product that the operator found too close. */
export const FAR = 0.75

export type Stage = ReturnType<typeof openStage>

/** What the shots of a film share: the canvas, the layout, the colours and the font. */
export function openStage(
  context: OffscreenCanvasRenderingContext2D,
  job: Pick<PhotoFilmJob, 'width' | 'height' | 'look' | 'manner' | 'words'>,
  photo: Photo | null,
) {
  const { width, height, look, manner } = job
  const { place } = job.words
  const isWide = width > 1.2 * height
  const side = Math.min(width, height)
  const letters = lettersOf(look)
  const align = look % 2 === 0 && !isWide ? ('center' as const) : ('left' as const)
  const size = (isWide ? 0.118 : 0.112) * side
  const rooms = roomsFor(photo, manner.tone)
  /** The colours of words on a photo and of the shade behind them, which is light in a bright film. */
  const onPhoto =
    manner.tone === 'light'
      ? { ink: '#2b1608', shade: '255 250 242' }
      : { ink: '#fffaf2', shade: '20 8 2' }
  // Words in the middle would cover the product, so they go to the top.
  const isBelow = !isWide && place === 'bottom'

  /** The words are above or below the product, or next to it in a wide film. */
  const wordBox: Box = isWide
    ? { x: 0.065 * width, y: 0.12 * height, w: 0.38 * width, h: 0.76 * height }
    : { x: 0.08 * width, y: (isBelow ? 0.71 : 0.075) * height, w: 0.84 * width, h: 0.2 * height }
  /** The place for the product: its horizontal centre, the floor, and the available space. */
  const spot = isWide
    ? { x: 0.71 * width, floor: 0.84 * height, w: 0.44 * width, h: 0.68 * height }
    : {
        x: 0.5 * width,
        floor: (isBelow ? 0.68 : height > 1.5 * width ? 0.82 : 0.9) * height,
        w: 0.72 * width,
        h: 0.49 * height,
      }

  /**
   * Moves the centre of an object to the right if the object would overlap the words of a wide
   * film.
   */
  const besideWords = (text: string, x: number, wide: number) =>
    isWide && text ? Math.max(x, wordBox.x + wordBox.w + wide / 2) : x

  /** Prepares a text, so that its lines are broken only once for each shot. */
  function write(text: string, colour: string, box = wordBox, placing: Partial<Placing> = {}) {
    if (!text) return () => {}
    const stands = isWide ? (place ?? 'middle') : 'top'
    const set = setText(context, text, letters, box, { size, align, stands, ...placing })
    return (seconds: number) => drawText(context, set, colour, seconds)
  }

  return {
    context,
    width,
    height,
    isWide,
    side,
    size,
    align,
    look,
    place,
    isBelow,
    isNear: manner.isNear === true,
    /** Whether the operator found the product too close. */
    isFar: manner.isNear === false,
    onPhoto,
    wordBox,
    spot,
    besideWords,
    write,
    scenery: openSceneries(context, width, height),
    /** The rooms change with the shots. Each look begins with a different one. */
    room: (place: number): Room => rooms[(look + place) % rooms.length] ?? ROOMS[0],
  }
}

/** The smallest difference in colour at which a product stands out from a wall. */
const OTHER_COLOUR = 70

function hasTone({ isDark, wall }: Room, tone: NonNullable<Manner['tone']>) {
  if (tone === 'light' || tone === 'dark') return isDark === (tone === 'dark')
  const [red = 0, , blue = 0] = channelsOf(wall)
  return tone === 'warm' ? red > blue : red < blue
}

const channelsOf = (colour: string) =>
  [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16))

/** Makes a room even brighter for a bright film, because most rooms are bright already. */
const lit = (room: Room): Room => ({
  ...room,
  wall: mixed(room.wall, '#ffffff', 0.45),
  light: mixed(room.light, '#ffffff', 0.6),
  floor: mixed(room.floor, '#ffffff', 0.45),
})

function roomsFor(photo: Photo | null, tone: Manner['tone']) {
  const toned = tone ? ROOMS.filter((room) => hasTone(room, tone)) : ROOMS
  const all = tone === 'light' ? toned.map(lit) : toned
  if (!photo?.isAlone) return all
  const own = colourOf(photo.picture)
  const differs = ({ wall }: Room) => {
    const channels = channelsOf(wall)
    return Math.hypot(...own.map((value, at) => value - (channels[at] ?? 0)))
  }
  const fitting = all.filter((room) => differs(room) > OTHER_COLOUR)
  return fitting.length > 1 ? fitting : all
}
