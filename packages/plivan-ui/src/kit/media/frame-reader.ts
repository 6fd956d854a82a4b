/** Keeps a source that stops responding from blocking a reading forever. */
const STEP_TIMEOUT_MS = 10_000
/** A hidden window presents no frames, so waiting for one needs a timeout. */
const PICTURE_TIMEOUT_MS = 300
/** The maximum difference between a frame's own time and the requested time. */
const NEAR_S = 0.2

/** The file may be fine but slow to open. */
export class TooSlowError extends Error {}

/**
 * Reads pictures out of a video without playing it. `work` is called with a separate video element,
 * whose first frame has loaded.
 */
export async function withFrameReader<Result>(
  src: string,
  work: (video: HTMLVideoElement) => Promise<Result>,
  signal?: AbortSignal,
) {
  const video = document.createElement('video')
  video.muted = true
  video.playsInline = true
  video.preload = 'auto'
  // Without this, a canvas with a picture from another origin could not be exported.
  video.crossOrigin = 'anonymous'
  try {
    const loaded = once(video, 'loadeddata', signal)
    video.src = src
    await loaded
    return await work(video)
  } finally {
    // Frees the buffered data.
    video.removeAttribute('src')
    video.load()
  }
}

export async function showFrame(video: HTMLVideoElement, at: number, signal?: AbortSignal) {
  const shown = once(video, 'seeked', signal)
  const presented = pictureNear(video, at)
  video.currentTime = at
  await shown
  await presented
}

/**
 * Waits for the frame itself: on a busy machine it arrives after the `seeked` event, and the
 * previous frame would be drawn.
 */
function pictureNear(video: HTMLVideoElement, at: number) {
  return new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, PICTURE_TIMEOUT_MS)
    function look() {
      video.requestVideoFrameCallback((_, { mediaTime }) => {
        if (Math.abs(mediaTime - at) > NEAR_S) return look()
        clearTimeout(timer)
        return resolve()
      })
    }
    look()
  })
}

function once(video: HTMLVideoElement, event: 'loadeddata' | 'seeked', signal?: AbortSignal) {
  return new Promise<void>((resolve, reject) => {
    const over = new AbortController()
    const end = (settle: () => void) => () => {
      over.abort()
      clearTimeout(timer)
      settle()
    }
    const failed = (reason: string) => end(() => reject(new Error(reason)))
    const late = end(() => reject(new TooSlowError(`No ${event} in time`)))
    const timer = setTimeout(late, STEP_TIMEOUT_MS)
    const options = { signal: over.signal }
    video.addEventListener(event, end(resolve), options)
    video.addEventListener('error', failed('The video could not be read'), options)
    signal?.addEventListener('abort', failed('The reading was cancelled'), options)
    if (signal?.aborted) failed('The reading was cancelled')()
  })
}

/** A canvas for drawing frames, with its context. */
export function frameCanvas(width: number, height: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')
  if (!context) throw new Error('No canvas to draw frames on')
  return { canvas, context }
}

/** Divides a video into equal parts and returns the middle of each, in seconds. */
export const frameTimes = (length: number, count: number) =>
  length > 0 && Number.isFinite(length)
    ? Array.from({ length: count }, (_, place) => ((place + 0.5) / count) * length)
    : []
