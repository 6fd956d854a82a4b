import { checkDocument } from '@plivan/ui/overlays/check-document.ts'
import { cropWindow } from '@plivan/ui/overlays/crop-window.ts'
import { showsWholeFrame } from '@plivan/ui/overlays/crop.ts'
import { loadFonts } from '@plivan/ui/overlays/fonts.ts'
import { animates } from '@plivan/ui/overlays/motion.ts'
import { withoutTiming } from '@plivan/ui/overlays/painting.ts'
import { pictureFrame, pictureWindow } from '@plivan/ui/overlays/picture-frame.ts'
import type { TextJob } from '../src/films/film-job.ts'
import { FilmProblem } from '../src/films/film-problem.ts'
import type { Drawn } from './drawn.ts'
import { type FilmStage, openStage } from './film-stage.ts'
import { openPicture } from './open-picture.ts'
import { openVideo } from './open-video.ts'
import { openOverlay } from './overlay-picture.ts'
import type { Source } from './source.ts'
import { writeFilm } from './write-film.ts'

/** When every look has appeared and none has hidden its words yet, in seconds after its start. */
const FULLY_VISIBLE = 2.5

/** Makes the finished file of a text version. */
export async function drawFilm(job: TextJob, onSecond: () => void): Promise<Drawn> {
  const isPicture = job.media === 'image'
  const source = await (isPicture ? openPicture(job.source) : openVideo(job.source))
  await loadFonts()
  const checked = checkDocument({ layers: job.layers, edits: job.edits }, source.duration)
  if (!checked.ok) throw new FilmProblem(checked.problem)

  const { layers, edits, duration } = checked
  const caps = edits?.caps ?? null
  const crop = edits?.crop ?? null
  const isWhole = isPicture && showsWholeFrame(crop, pictureFrame(source.width, source.height))
  const window = isWhole ? pictureWindow(source.width, source.height) : cropWindow(crop)
  const staysStill = isPicture && !layers.some((layer) => animates(layer, duration))
  const painted = staysStill
    ? withoutTiming({ layers, caps, crop }, duration)
    : { layers, caps, crop }
  const stage = openStage(source, await openOverlay(painted, duration), job.fit, window)
  if (staysStill) return drawPicture(stage, source)
  const clips = edits?.clips ?? [{ id: 'whole', in: 0, out: source.duration }]
  // The poster is taken while the first overlay is visible, so that lists show what was added.
  const [{ start, end } = { start: 0, end: duration }] = [...layers, ...(caps?.lines ?? [])]
  const posterAt = Math.min(start + FULLY_VISIBLE, (start + end) / 2)
  const film = await writeFilm(stage, source, clips, { duration, posterAt }, onSecond)
  return { media: 'video', ...film }
}

async function drawPicture({ canvas, draw }: FilmStage, source: Source): Promise<Drawn> {
  const middle = source.duration / 2
  for await (const drawFrame of source.frames([middle])) await draw(drawFrame, middle)
  const file = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.95 })
  return { media: 'image', file, poster: null, ...sizeOf(canvas), seconds: null }
}

const sizeOf = ({ width, height }: OffscreenCanvas) => ({ width, height })
