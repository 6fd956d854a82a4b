import type { Box } from '@plivan/ui/overlays/canvas.ts'
import type { PhotoFilmJob } from '../../src/films/film-job.ts'
import type { Room } from '../../src/media/made/rooms.ts'
import { drawPhoto, drawWall, type View } from './camera.ts'
import { contextOf, type Photo } from './open-photo.ts'
import { drawText, lettersOf, type Placing, setText } from './set-words.ts'

/** Draws one picture of a shot: so many seconds after its start, which is this part of it. */
export type DrawShot = (seconds: number, part: number) => void

export type Stage = ReturnType<typeof openStage>

/** What the shots of a film have in common: the canvas, its places and the letters. */
export function openStage(context: OffscreenCanvasRenderingContext2D, job: PhotoFilmJob) {
  const { width, height, look } = job
  const isWide = width > height
  const side = Math.min(width, height)
  const letters = lettersOf(look)
  const align = look % 2 === 0 && !isWide ? ('center' as const) : ('left' as const)
  const size = 0.11 * side

  /** The words stand above the picture, or beside it in a wide film. */
  const wordBox: Box = isWide
    ? { x: 0.06 * width, y: 0.14 * height, w: 0.37 * width, h: 0.72 * height }
    : { x: 0.08 * width, y: 0.075 * height, w: 0.84 * width, h: 0.21 * height }
  const pictureBox: Box = isWide
    ? { x: 0.48 * width, y: 0.08 * height, w: 0.46 * width, h: 0.84 * height }
    : { x: 0.08 * width, y: 0.31 * height, w: 0.84 * width, h: 0.61 * height }

  /** Lines are broken once for each shot. */
  function write(text: string, colour: string, box = wordBox, placing: Partial<Placing> = {}) {
    const stands = isWide ? ('middle' as const) : ('top' as const)
    const set = setText(context, text, letters, box, { size, align, stands, ...placing })
    return (seconds: number) => drawText(context, set, colour, seconds)
  }

  /** The part of a wall behind a box. Its light takes long to paint, so that this happens once. */
  function wall({ x, y, w, h }: Box, room: Room) {
    const painted = new OffscreenCanvas(Math.ceil(w), Math.ceil(h))
    drawWall(contextOf(painted), { x: 0, y: 0, w, h }, room)
    return () => context.drawImage(painted, x, y)
  }

  /** A part of the film in which a photo is seen. */
  const panel =
    (photo: Photo, box: Box, radius = 0) =>
    (view: View) => {
      context.save()
      context.beginPath()
      context.roundRect(box.x, box.y, box.w, box.h, radius)
      context.clip()
      drawPhoto(context, photo, box, view)
      context.restore()
    }

  const frame: Box = { x: 0, y: 0, w: width, h: height }
  return {
    context,
    frame,
    isWide,
    side,
    size,
    align,
    look,
    wordBox,
    pictureBox,
    write,
    wall,
    panel,
  }
}
