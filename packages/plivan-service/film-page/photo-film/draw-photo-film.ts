import { loadFonts } from '@plivan/ui/overlays/fonts.ts'
import type { PhotoFilmJob } from '../../src/films/film-job.ts'
import type { Drawn } from '../drawn.ts'
import { loadEmoji } from '../emoji.ts'
import type { FilmStage } from '../film-stage.ts'
import { posterOf } from '../poster.ts'
import type { Source } from '../source.ts'
import { writeFilm } from '../write-film.ts'
import { contextOf } from './canvas-of.ts'
import { endPainter } from './end-painter.ts'
import { openMusic } from './open-music.ts'
import { openPhoto, readPicture } from './open-photo.ts'
import { paintPicture } from './picture-painter.ts'
import { shotPainters } from './shot-painters.ts'
import { type Shot, shotsOf } from './shots.ts'
import { type DrawShot, openStage } from './stage.ts'

const FRAME_RATE = 24
/** In seconds. By then, the words of the first shot have appeared. */
const POSTER_AT = 1.4
/** In seconds. A frame this close to the start of a shot already belongs to it. */
const WITHIN_FRAME = 0.001

/** Makes an ad of a product's photo and a few words. */
export async function drawPhotoFilm(job: PhotoFilmJob, onSecond: () => void): Promise<Drawn> {
  const { width, height, seconds, words } = job
  const photo =
    job.photo === null ? null : await openPhoto(job.photo, width / height, job.manner.tone)
  const logo = job.logo === null ? null : await readPicture(job.logo).catch(() => null)
  await loadFonts()
  await loadEmoji(Object.values(words).flat().join(' '))
  const canvas = new OffscreenCanvas(width, height)
  const context = contextOf(canvas, { alpha: false })
  const stage = openStage(context, job, photo)
  const painters = shotPainters(stage, photo)
  const shows = photo ? (photo.isAlone ? 'alone' : 'photo') : 'words'
  const shots = shotsOf({ seconds, look: job.look, words, shows, manner: job.manner })
  const paint = (shot: Shot) =>
    shot.kind === 'end' ? endPainter(stage, photo, words, logo) : painters[shot.kind](shot)

  let current: { shot: Shot; draw: DrawShot } | undefined
  function draw(at: number) {
    const shot = shots.findLast(({ start }) => start <= at + WITHIN_FRAME) ?? shots[0]
    if (!shot) return
    if (current?.shot !== shot) current = { shot, draw: paint(shot) }
    const { start, end } = shot.picture
    const part = Math.max(0, at - start) / (end - start)
    current.draw(part, Math.max(0, at - shot.since))
  }

  if (job.part !== 'film') {
    if (job.part === 'poster') draw(POSTER_AT)
    else paintPicture(stage, photo, job)
    const file = await (job.part === 'poster'
      ? posterOf(canvas)
      : canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 }))
    return { media: 'image', file, poster: null, width, height, seconds: null }
  }
  const source: Source = {
    duration: seconds,
    width,
    height,
    frameRate: FRAME_RATE,
    async *frames(times) {
      for (const at of times) yield () => draw(at)
    },
    ...(await openMusic(job.music, seconds)),
  }
  const film: FilmStage = {
    canvas,
    draw: async (drawFrame) => drawFrame(context, { x: 0, y: 0, w: width, h: height }),
  }
  const clips = [{ id: 'whole', in: 0, out: seconds }]
  const written = await writeFilm(film, source, clips, { duration: seconds }, onSecond)
  // The poster is the still that the operator has already approved.
  return { media: 'video', ...written, poster: null }
}
