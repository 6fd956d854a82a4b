type Handlers = Partial<Record<keyof HTMLMediaElementEventMap, () => void>>

/** Adds event listeners and returns a function that removes them. */
export function listenTo(video: HTMLMediaElement, handlers: Handlers) {
  const entries = Object.entries(handlers)
  for (const [event, handler] of entries) video.addEventListener(event, handler)
  return () => {
    for (const [event, handler] of entries) video.removeEventListener(event, handler)
  }
}

/**
 * Calls `onFrame` once, with the source time of the next frame. Returns a function that cancels the
 * call.
 */
export function onNextFrame(video: HTMLVideoElement, onFrame: (at: number) => void) {
  if (typeof video.requestVideoFrameCallback === 'function') {
    const request = video.requestVideoFrameCallback((_, { mediaTime }) => onFrame(mediaTime))
    return () => video.cancelVideoFrameCallback(request)
  }
  const request = requestAnimationFrame(() => onFrame(video.currentTime))
  return () => cancelAnimationFrame(request)
}
