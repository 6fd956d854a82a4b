import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { PhotoFilmJob } from '../../src/films/film-job.ts'
import { roomOf } from '../../src/media/made/rooms.ts'
import { closeView, drawPhoto, nearing, type View, wholeView } from './camera.ts'
import { endPainter } from './end-painter.ts'
import { fitPhoto } from './fit-photo.ts'
import type { Photo } from './open-photo.ts'
import type { Shot, ShotKind } from './shots.ts'
import type { DrawShot, Stage } from './stage.ts'

const WHITE = '#fff'
/** The shots of a film change between two rooms. */
const OTHER_ROOM = 3

/** Prepares the shots of a film. */
export function shotPainter(stage: Stage, photo: Photo | null, words: PhotoFilmJob['words']) {
  const end = endPainter(stage, photo, words)
  const paint = photo ? photoPainters(stage, photo) : undefined
  return (shot: Shot): DrawShot => {
    if (shot.kind === 'end') return end()
    return paint ? paint[shot.kind](shot) : wordsAlone(stage, shot.text || words.name, shot)
  }
}

const roomFor = ({ look }: Stage, { place }: Shot) => roomOf(look + (place % 2) * OTHER_ROOM)

function wordsAlone(stage: Stage, text: string, shot: Shot): DrawShot {
  const { frame, side, size, wall, write } = stage
  const room = roomFor(stage, shot)
  const drawWall = wall(frame, room)
  const drawWords = write(text, room.ink, inset(frame, 0.1 * side), {
    size: 1.4 * size,
    stands: 'middle',
  })
  return (seconds) => {
    drawWall()
    drawWords(seconds)
  }
}

type Painters = Record<Exclude<ShotKind, 'end'>, (shot: Shot) => DrawShot>

function photoPainters(stage: Stage, photo: Photo): Painters {
  const { context, frame, isWide, side, look, pictureBox, write, wall, panel } = stage
  /** The whole room that the words leave. */
  const beside: Box = isWide
    ? { ...frame, x: pictureBox.x, w: frame.w - pictureBox.x }
    : { ...frame, y: pictureBox.y, h: frame.h - pictureBox.y }
  // The product grows towards the words when the camera comes nearer.
  const whole = fitPhoto(photo, frame, inset(pictureBox, 0.05 * side))
  const near = (view: View, part: number) => nearing(view, look % 2 === 0 ? part : 1 - part)

  /** The words stand on the wall, and `drawPicture` draws what stands beside them. */
  function onWall(shot: Shot, drawPicture: (part: number) => void): DrawShot {
    const room = roomFor(stage, shot)
    const drawWall = wall(frame, room)
    const drawWords = write(shot.text, room.ink)
    return (seconds, part) => {
      drawWall()
      drawPicture(part)
      drawWords(seconds)
    }
  }

  /** The photo as a panel, in which the whole product is seen. */
  function wholePanel(box: Box, radius = 0) {
    const fitted = fitPhoto(photo, box)
    const draw = panel(fitted, box, radius)
    return (part: number) => draw(near(wholeView(fitted, box), part))
  }

  return {
    whole(shot) {
      const drawWords = write(shot.text, photo.isLight ? roomFor(stage, shot).ink : WHITE)
      return (seconds, part) => {
        drawPhoto(context, whole, frame, near(wholeView(whole, frame), part))
        if (shot.text && !photo.isLight) drawShade(stage)
        drawWords(seconds)
      }
    },

    close(shot) {
      const box = shot.text ? beside : frame
      const draw = panel(photo, box)
      return onWall(shot, (part) => draw(closeView(photo, box, look + shot.place, part)))
    },

    card(shot) {
      const box = shot.text ? pictureBox : inset(frame, 0.09 * side)
      return onWall(shot, wholePanel(box, 0.035 * side))
    },

    pair(shot) {
      const room = roomFor(stage, shot)
      const band = shot.text ? (isWide ? 0.3 : 0.24) : 0.012
      const length = (1 - band) / 2
      const strip = (from: number, size: number): Box =>
        isWide
          ? { x: from * frame.w, y: 0, w: size * frame.w, h: frame.h }
          : { x: 0, y: from * frame.h, w: frame.w, h: size * frame.h }
      const second = strip(length + band, length)
      const drawWall = wall(frame, room)
      const drawFirst = wholePanel(strip(0, length))
      const drawSecond = panel(photo, second)
      const middle = inset(strip(length, band), 0.04 * side)
      const drawWords = write(shot.text, room.ink, middle, { align: 'center', stands: 'middle' })
      return (seconds, part) => {
        drawWall()
        drawFirst(part)
        drawSecond(closeView(photo, second, look + 1, part))
        drawWords(seconds)
      }
    },

    words: (shot) => wordsAlone(stage, shot.text, shot),
  }
}

const inset = ({ x, y, w, h }: Box, by: number): Box => ({
  x: x + by,
  y: y + by,
  w: w - 2 * by,
  h: h - 2 * by,
})

/** Darkens the photo where white words stand. */
function drawShade({ context, frame: { w, h }, isWide }: Stage) {
  const shade = context.createLinearGradient(0, 0, isWide ? 0.55 * w : 0, isWide ? 0 : 0.4 * h)
  shade.addColorStop(0, 'rgb(0 0 0 / .5)')
  shade.addColorStop(0.5, 'rgb(0 0 0 / .3)')
  shade.addColorStop(1, 'rgb(0 0 0 / 0)')
  context.fillStyle = shade
  context.fillRect(0, 0, w, h)
}
