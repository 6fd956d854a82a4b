import type { LibraryTextClip, LibraryTextEdits } from '@plivan/contract/records/library-text.ts'
import { type Box, VIDEO_SCALE } from '../../entry/canvas.ts'
import { cropWindow, VIDEO_H, VIDEO_W } from '../../entry/crop-window.ts'
import type { OverlayLayer } from '../../entry/layer.ts'
import { capsHTML } from './captions-html.ts'
import { fitAll } from './fit-all.ts'
import { layerHTML } from './layer-html.ts'
import { locate } from './locate.ts'
import { seek } from './seek.ts'

/*
 * The state of a page that shows a finished video frame by frame, so that another program can
 * capture it. The page needs an element with the id `stage`.
 */

interface Render {
  video: HTMLVideoElement
  animations: Animation[]
  clips: readonly LibraryTextClip[]
}

let render: Render | undefined

/** Resolves when the first frame and all pictures are loaded. */
export async function mount(
  src: string,
  layers: readonly OverlayLayer[],
  duration: number,
  edits: LibraryTextEdits | null = null,
) {
  const video = document.createElement('video')
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src })
  const canvas = document.createElement('div')
  canvas.className = 'cv'
  const captions = edits?.caps?.lines.length ? capsHTML(edits.caps, duration) : ''
  canvas.innerHTML =
    layers
      .toSorted((a, b) => (a.tr ?? 0) - (b.tr ?? 0))
      .map((layer) => layerHTML(layer, duration))
      .join('') + captions
  document.getElementById('stage')?.replaceChildren(video, canvas)
  fitAll(canvas)
  const animations = canvas.getAnimations({ subtree: true })
  render = { video, animations, clips: edits?.clips ?? [] }
  if (edits?.crop) {
    const window = cropWindow(edits.crop)
    video.style.clipPath = cropPath(window, 1)
    canvas.style.clipPath = cropPath(window, VIDEO_SCALE)
  }
  for (const animation of animations) animation.pause()
  await Promise.all([firstFrame(video), ...Array.from(canvas.querySelectorAll('img'), decoded)])
}

/**
 * The `clip-path` of a crop window, for an element that is displayed at `scale` times its own size.
 */
function cropPath({ x, y, w, h }: Box, scale: number) {
  const sides = [y, VIDEO_W - x - w, VIDEO_H - y - h, x]
  return `inset(${sides.map((side) => `${side / scale}px`).join(' ')})`
}

const firstFrame = (video: HTMLVideoElement) =>
  new Promise<void>((resolve, reject) => {
    if (video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA) resolve()
    video.addEventListener('loadeddata', () => resolve(), { once: true })
    video.addEventListener('error', () => reject(new Error('video failed to load')), { once: true })
  })

const decoded = (picture: HTMLImageElement) =>
  picture.decode().catch(() => Promise.reject(new Error('a picture failed to load')))

const SAME_FRAME = 0.0001

/** Resolves when the page shows this second of the finished video. Calls must not overlap. */
export async function renderAt(seconds: number) {
  if (!render) throw new Error('renderAt: mount comes first')
  const { video, animations, clips } = render
  const source = locate(clips, seconds)?.source ?? seconds
  const isThere =
    Math.abs(video.currentTime - source) < SAME_FRAME &&
    video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA
  if (!isThere) {
    const sought = new Promise((resolve) => {
      video.addEventListener('seeked', resolve, { once: true })
    })
    video.currentTime = source
    await sought
  }
  seek(animations, seconds)
  await nextFrame()
  await nextFrame()
}

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))
