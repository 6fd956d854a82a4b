import { type Box, CH, CW, VIDEO_SCALE } from '@plivan/ui/overlays/canvas.ts'
import type { TextJob } from '../src/films/film-job.ts'
import type { openOverlay } from './overlay-picture.ts'
import type { DrawFrame, Source } from './source.ts'

export type FilmStage = ReturnType<typeof openStage>

/** Draws the frames of a source and the overlays on one canvas. */
export function openStage(
  source: Source,
  overlay: Awaited<ReturnType<typeof openOverlay>>,
  fit: TextJob['fit'],
  /** The part of the video that is kept, in pixels of the whole video. */
  { x, y, w, h }: Box,
) {
  const canvas = new OffscreenCanvas(w, h)
  const context = canvas.getContext('2d', { alpha: false, willReadFrequently: true })
  if (!context) throw new Error('There is no canvas to draw the film on')
  const box = boxOf(source, fit)
  return {
    canvas,
    draw: async (drawFrame: DrawFrame, seconds: number) => {
      context.setTransform(1, 0, 0, 1, 0, 0)
      context.clearRect(0, 0, w, h)
      context.setTransform(VIDEO_SCALE, 0, 0, VIDEO_SCALE, -x, -y)
      drawFrame(context, box)
      await overlay.draw(context, seconds)
    },
  }
}

/** The position of the source on the canvas, which is the same as in the editor. */
function boxOf({ width, height }: Source, fit: TextJob['fit']) {
  const sides = [CW / width, CH / height]
  const scale = fit === 'cover' ? Math.max(...sides) : Math.min(...sides)
  const w = width * scale
  const h = height * scale
  return { x: (CW - w) / 2, y: (CH - h) / 2, w, h }
}
