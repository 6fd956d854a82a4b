type Handlers = Partial<Record<keyof HTMLMediaElementEventMap, () => void>>

/** Returns a function that removes the listeners. */
export function listenTo(video: HTMLMediaElement, handlers: Handlers) {
  const entries = Object.entries(handlers)
  for (const [event, handler] of entries) video.addEventListener(event, handler)
  return () => {
    for (const [event, handler] of entries) video.removeEventListener(event, handler)
  }
}

/**
 * Calls `onFrame` once, with the second of the source that the next frame shows. Returns a function
 * that cancels this.
 */
export function onNextFrame(video: HTMLVideoElement, onFrame: (at: number) => void) {
  if (typeof video.requestVideoFrameCallback === 'function') {
    const request = video.requestVideoFrameCallback((_, { mediaTime }) => onFrame(mediaTime))
    return () => video.cancelVideoFrameCallback(request)
  }
  const request = requestAnimationFrame(() => onFrame(video.currentTime))
  return () => cancelAnimationFrame(request)
}
