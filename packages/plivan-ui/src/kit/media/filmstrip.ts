import { useEffect, useState } from 'react'
import { frameCanvas, frameTimes, showFrame, withFrameReader } from './frame-reader.ts'

const JPEG_QUALITY = 0.72
/** The aspect ratio assumed for a video that does not report its size. */
const FALLBACK_RATIO = 9 / 16

/** Frames of a whole video side by side in one picture. */
export interface FilmstripSprite {
  url: string
  frameWidth: number
  frames: number
  height: number
}

interface FilmstripOptions {
  src: string
  /** In seconds. */
  sourceDuration: number
  frames: number
  height: number
  signal?: AbortSignal
}

/** Returns null if the video cannot be read. */
export async function buildFilmstrip({
  src,
  sourceDuration,
  frames,
  height,
  signal,
}: FilmstripOptions): Promise<FilmstripSprite | null> {
  if (frames < 1 || !(sourceDuration > 0) || signal?.aborted) return null
  const read = withFrameReader(
    src,
    async (video) => {
      const frameWidth = Math.max(Math.round(height * ratioOf(video)), 1)
      const { canvas, context } = frameCanvas(frameWidth * frames, height)
      for (const [place, at] of frameTimes(sourceDuration, frames).entries()) {
        await showFrame(video, at, signal)
        context.drawImage(video, place * frameWidth, 0, frameWidth, height)
      }
      return { url: canvas.toDataURL('image/jpeg', JPEG_QUALITY), frameWidth, frames, height }
    },
    signal,
  )
  return read.catch(() => null)
}

const ratioOf = ({ videoWidth, videoHeight }: HTMLVideoElement) =>
  videoWidth > 0 && videoHeight > 0 ? videoWidth / videoHeight : FALLBACK_RATIO

/**
 * Returns the indexes of the sprite's frames that show a part of the video at `pps` pixels per
 * second. Each tile is one frame wide.
 */
export function stripTiles(
  { frames, frameWidth }: Pick<FilmstripSprite, 'frames' | 'frameWidth'>,
  sourceDuration: number,
  from: number,
  span: number,
  pps: number,
) {
  const drawable = [frames, frameWidth, sourceDuration, span, pps].every((value) => value > 0)
  if (!drawable) return []
  return Array.from({ length: Math.ceil((span * pps) / frameWidth) }, (_, tile) => {
    const shown = from + Math.min(span, ((tile + 0.5) * frameWidth) / pps)
    const frame = Math.floor((shown / sourceDuration) * frames)
    return Math.min(Math.max(frame, 0), frames - 1)
  })
}

export interface VideoFrame {
  /** In seconds. */
  at: number
  url: string
}

const FILMSTRIP_FRAMES = 8
const FRAME_WIDTH = 64
/** The maximum number of videos whose frames are cached. */
const KEPT = 24

const readings = new Map<string, Promise<VideoFrame[]>>()

/** Returns frames of a video as separate pictures. Calls for the same frames share one result. */
export function filmstrip(src: string, count = FILMSTRIP_FRAMES) {
  const key = `${count} ${src}`
  const held = readings.get(key)
  if (held) return held
  const reading = readFrames(src, count)
  readings.set(key, reading)
  const [oldest] = readings.keys()
  if (readings.size > KEPT && oldest !== undefined) readings.delete(oldest)
  // A failure is not cached, so that the next call tries again.
  reading.catch(() => readings.get(key) === reading && readings.delete(key))
  return reading
}

const readFrames = (src: string, count: number) =>
  withFrameReader(src, async (video) => {
    const times = frameTimes(video.duration, count)
    if (times.length === 0 || !video.videoWidth || !video.videoHeight) {
      throw new Error('The video has no length or no picture')
    }
    const height = Math.max(Math.round(FRAME_WIDTH / ratioOf(video)), 1)
    const { canvas, context } = frameCanvas(FRAME_WIDTH, height)
    const frames: VideoFrame[] = []
    for (const at of times) {
      await showFrame(video, at)
      context.drawImage(video, 0, 0, FRAME_WIDTH, height)
      frames.push({ at, url: canvas.toDataURL('image/jpeg', JPEG_QUALITY) })
    }
    return frames
  })

/** Null until the frames have been read, and for a video that cannot be read. */
export function useFilmstrip(src: string | null, count = FILMSTRIP_FRAMES) {
  const [read, setRead] = useState<{ src: string; frames: VideoFrame[] }>()
  useEffect(() => {
    if (src === null) return undefined
    let isWanted = true
    filmstrip(src, count).then(
      (frames) => isWanted && setRead({ src, frames }),
      () => {},
    )
    return () => {
      isWanted = false
    }
  }, [src, count])
  return read?.src === src ? read.frames : null
}
