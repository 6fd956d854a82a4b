/** Tracks which muted, looping clips may play on a page with many of them. */
const clips = new WeakMap<HTMLVideoElement, { visible?: boolean; held?: boolean }>()

/** Marks the clip as visible, which lets it play. */
export const clipVisible = (video: HTMLVideoElement) => settle(video, { visible: true })

/** Stops the clip because it is off screen, paused by its owner or about to be removed. */
export const clipHidden = (video: HTMLVideoElement) => settle(video, { visible: false })

/** Plays the clip regardless of its visibility, while the pointer is over its tile. */
export const holdClip = (video: HTMLVideoElement) => settle(video, { held: true })

/** Ends a hold: the clip plays only while it is visible. */
export const releaseClip = (video: HTMLVideoElement) => settle(video, { held: false })

/** Frees the memory of a clip's video, which would otherwise stay in use until garbage collection. */
export function unloadVideo(video: HTMLVideoElement) {
  video.removeAttribute('src')
  video.load()
}

function settle(video: HTMLVideoElement, change: { visible?: boolean; held?: boolean }) {
  const clip = { ...clips.get(video), ...change }
  clips.set(video, clip)
  if (clip.held || clip.visible) tryPlay(video)
  else stopClip(video)
}

/** The browser may refuse to play, or the clip may be stopped first. The still image then remains. */
export function tryPlay(video: HTMLVideoElement) {
  if (video.paused) video.play().catch(() => {})
}

export function stopClip(video: HTMLVideoElement, rewind = false) {
  video.pause()
  if (rewind && video.currentTime > 0) video.currentTime = 0
}
