import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { useEffect, useRef } from 'react'
import type { FilmstripSprite } from '../../kit/media/filmstrip.ts'
import { luminanceOf } from '../../lib/luminance.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { sourceTimeAt } from '../../overlays/entry/painting.ts'
import type { BackgroundLightness } from '../layers/fit-colours.ts'

/** How many points of each frame are sampled. */
const POINTS = { w: 18, h: 32 }
/** How many moments of a layer's time are sampled. */
const MOMENTS = 8

interface BackgroundOptions {
  strip: Pick<FilmstripSprite, 'url' | 'frames'> | null
  /** The part of the canvas that the source covers. */
  frame: Box
  clips: readonly LibraryTextClip[]
  sourceDuration: number
}

/** Measures how light the video is behind an overlay. */
export function useBackgroundLightness({
  strip,
  frame,
  clips,
  sourceDuration,
}: BackgroundOptions): BackgroundLightness {
  // A ref, because the measurement is read only when an overlay is added or changed, so its arrival
  // needs no render.
  const read = useRef<{ light: Uint8ClampedArray; frames: number } | null>(null)
  const { url, frames } = strip ?? { url: null, frames: 0 }
  useEffect(() => {
    if (url === null) return undefined
    let isWanted = true
    readPoints(url, frames).then(
      (light) => {
        if (isWanted) read.current = { light, frames }
      },
      // Without the measurement, a look keeps its halo and its colours for dark pictures.
      () => {},
    )
    return () => {
      isWanted = false
    }
  }, [url, frames])

  return (box, from, to) => {
    if (!read.current) return null
    const { light, frames } = read.current
    const shown = Array.from({ length: MOMENTS }, (_, moment) => {
      const seconds = from + ((moment + 0.5) / MOMENTS) * (to - from)
      const at = Math.floor((sourceTimeAt(clips, seconds) / sourceDuration) * frames)
      return Math.min(Math.max(at, 0), frames - 1)
    })
    return lightnessOf(light, frames, shown, within(box, frame))
  }
}

/** The sampled points that a box covers. Returns at least one. */
function within({ x, y, w, h }: Box, frame: Box) {
  const side = (start: number, length: number, origin: number, whole: number, points: number) => {
    const first = Math.floor(((start - origin) / whole) * points)
    const last = Math.ceil(((start + length - origin) / whole) * points)
    const from = Math.min(Math.max(first, 0), points - 1)
    return [from, Math.min(Math.max(last, from + 1), points)] as const
  }
  return {
    columns: side(x, w, frame.x, frame.w, POINTS.w),
    rows: side(y, h, frame.y, frame.h, POINTS.h),
  }
}

/** The average lightness of these points in the given frames. */
function lightnessOf(
  light: Uint8ClampedArray,
  frames: number,
  shown: readonly number[],
  { columns, rows }: ReturnType<typeof within>,
) {
  let sum = 0
  let count = 0
  for (const frame of shown) {
    for (let row = rows[0]; row < rows[1]; row += 1) {
      for (let column = columns[0]; column < columns[1]; column += 1) {
        const at = 4 * ((row * frames + frame) * POINTS.w + column)
        const [r = 0, g = 0, b = 0] = light.subarray(at, at + 3)
        sum += luminanceOf(r, g, b)
        count += 1
      }
    }
  }
  return sum / count
}

async function readPoints(url: string, frames: number) {
  const picture = new Image()
  picture.crossOrigin = 'anonymous'
  picture.src = url
  await picture.decode()
  const canvas = new OffscreenCanvas(POINTS.w * frames, POINTS.h)
  const context = canvas.getContext('2d', { willReadFrequently: true })
  if (!context) throw new Error('There is no canvas to read the picture with')
  // A picture without a background is shown on white.
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return context.getImageData(0, 0, canvas.width, canvas.height).data
}
