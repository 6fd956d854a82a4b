import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { clamp } from '../../lib/clamp.ts'
import { type Box, CH, CW, VIDEO_SCALE } from './canvas.ts'

/** The size of a finished video without a crop. */
export const VIDEO_W = CW * VIDEO_SCALE
export const VIDEO_H = CH * VIDEO_SCALE

/** The part of the video that a crop keeps, in video pixels. */
export function cropWindow(crop: Omit<LibraryTextCrop, 'r'> | null | undefined): Box {
  if (!crop) return { x: 0, y: 0, w: VIDEO_W, h: VIDEO_H }
  const w = Math.min(VIDEO_W, videoPixels(crop.w))
  const h = Math.min(VIDEO_H, videoPixels(crop.h))
  return {
    x: clamp(videoPixels(crop.x), 0, VIDEO_W - w),
    y: clamp(videoPixels(crop.y), 0, VIDEO_H - h),
    w,
    h,
  }
}

/**
 * Converts canvas pixels to video pixels, rounded to an even number because a video's sides must be
 * even.
 */
export const videoPixels = (length: number) =>
  Math.max(2, 2 * Math.round((length * VIDEO_SCALE) / 2))
