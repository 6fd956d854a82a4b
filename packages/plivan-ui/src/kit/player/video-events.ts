type Handlers = Partial<Record<keyof HTMLMediaElementEventMap, () => void>>

/** Hands back the way to stop. */
export function listenTo(video: HTMLMediaElement, handlers: Handlers) {
  const entries = Object.entries(handlers)
  for (const [event, handler] of entries) video.addEventListener(event, handler)
  return () => {
    for (const [event, handler] of entries) video.removeEventListener(event, handler)
  }
}

/** Tells the second of the source that the next frame shows. */
export function onNextFrame(video: HTMLVideoElement, onFrame: (at: number) => void) {
  if (typeof video.requestVideoFrameCallback === 'function') {
    const request = video.requestVideoFrameCallback((_, { mediaTime }) => onFrame(mediaTime))
    return () => video.cancelVideoFrameCallback(request)
  }
  const request = requestAnimationFrame(() => onFrame(video.currentTime))
  return () => cancelAnimationFrame(request)
}
