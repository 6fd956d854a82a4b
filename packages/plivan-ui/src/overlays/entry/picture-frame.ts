import { type Box, CH, CW, VIDEO_SCALE } from './canvas.ts'
import { VIDEO_H, VIDEO_W, videoPixels } from './crop-window.ts'
import { CANVAS } from './crop.ts'
import { DESIGN_CROP_MIN as CROP_MIN } from './design-limits.ts'

/**
 * The part of the canvas that a still picture covers when all of it is visible, with bars at two
 * sides. The picture's crop stays inside this frame.
 */
export function pictureFrame(width: number, height: number): Box {
  const hasSize = [width, height].every((side) => Number.isFinite(side) && side > 0)
  if (!hasSize) return CANVAS
  const isWide = width * VIDEO_H >= height * VIDEO_W
  const x = isWide ? 0 : barOf(VIDEO_W, (VIDEO_H * width) / height, CW)
  const y = isWide ? barOf(VIDEO_H, (VIDEO_W * height) / width, CH) : 0
  const frame = { x, y, w: CW - 2 * x, h: CH - 2 * y }
  return Math.min(frame.w, frame.h) < CROP_MIN ? CANVAS : frame
}

/**
 * The part of a finished video that a still picture covers, in exact video pixels. Unlike the
 * frame, it may lie between canvas pixels. Its sides are even, as a video requires.
 */
export function pictureWindow(width: number, height: number): Box {
  if (pictureFrame(width, height) === CANVAS) return { x: 0, y: 0, w: VIDEO_W, h: VIDEO_H }
  const scale = Math.min(VIDEO_W / width, VIDEO_H / height)
  const even = (side: number) => 2 * Math.floor((side * scale + 0.01) / 2)
  const [w, h] = [even(width), even(height)]
  return { x: (VIDEO_W - w) / 2, y: (VIDEO_H - h) / 2, w, h }
}

/** The narrowest bar, in whole canvas pixels, that leaves only the picture visible. */
function barOf(stage: number, side: number, canvas: number) {
  const picture = stagePlace(stage, side)
  if (picture.length >= stage) return 0
  let bar = Math.floor(picture.start / VIDEO_SCALE)
  while (2 * bar < canvas) {
    const start = videoPixels(bar)
    const end = start + videoPixels(canvas - 2 * bar)
    if (start >= picture.start && end <= picture.start + picture.length) return bar
    bar += 1
  }
  return Math.floor(canvas / 2)
}

/** The position and length of a centred picture's side on the video, in whole pixels. */
function stagePlace(stage: number, side: number) {
  const length = Math.round(side)
  return { start: Math.round((stage - length) / 2), length }
}
