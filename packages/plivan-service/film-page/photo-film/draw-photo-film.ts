import { loadFonts } from '@plivan/ui/overlays/fonts.ts'
import type { PhotoFilmJob } from '../../src/films/film-job.ts'
import type { Drawn } from '../drawn.ts'
import type { FilmStage } from '../film-stage.ts'
import { openVideo } from '../open-video.ts'
import type { Source } from '../source.ts'
import { writeFilm } from '../write-film.ts'
import { openPhoto } from './open-photo.ts'
import { shotPainter } from './shot-painters.ts'
import { type Shot, shotsOf } from './shots.ts'
import { type DrawShot, openStage } from './stage.ts'

const FRAME_RATE = 24
/** By then the words of the first shot are there. */
const POSTER_AT = 1.6
/** A shot begins with the frame whose time is just about its start. */
const WITHIN_FRAME = 0.001

/** Makes an ad of a product's photo and a few words. */
export async function drawPhotoFilm(job: PhotoFilmJob, onSecond: () => void): Promise<Drawn> {
  const { width, height, seconds } = job
  const photo = job.photo === null ? null : await openPhoto(job.photo)
  await loadFonts()
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext('2d', { alpha: false, willReadFrequently: true })
  if (!context) throw new Error('There is no canvas to draw the film on')
  const stage = openStage(context, job)
  const paint = shotPainter(stage, photo, job.words)
  const shots = shotsOf({ ...job, hasPhoto: photo !== null })
  let current: { shot: Shot; draw: DrawShot } | undefined
  function draw(at: number) {
    const shot = shots.findLast(({ start }) => start <= at + WITHIN_FRAME) ?? shots[0]
    if (!shot) return
    if (current?.shot !== shot) current = { shot, draw: paint(shot) }
    const seconds = Math.max(0, at - shot.start)
    current.draw(seconds, seconds / (shot.end - shot.start))
  }

  if (job.part === 'poster') {
    draw(POSTER_AT)
    const file = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 })
    return { media: 'image', file, poster: null, width, height, seconds: null }
  }
  const { sound } = await openVideo(job.music)
  const source: Source = {
    duration: seconds,
    width,
    height,
    frameRate: FRAME_RATE,
    async *frames(times) {
      for (const at of times) yield () => draw(at)
    },
    sound,
  }
  const film: FilmStage = {
    canvas,
    draw: async (drawFrame) => drawFrame(context, stage.frame),
  }
  const clips = [{ id: 'whole', in: 0, out: seconds }]
  const written = await writeFilm(film, source, clips, seconds, onSecond)
  // The operator has approved another still.
  return { media: 'video', ...written, poster: null }
}
