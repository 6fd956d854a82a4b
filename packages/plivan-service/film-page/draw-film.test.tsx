import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import { KIT_CSS } from '@plivan/ui/overlays/kit-css.ts'
import type { OverlayLayer } from '@plivan/ui/overlays/layer.ts'
import { drawAt, LAYER_CSS, paintDocument } from '@plivan/ui/overlays/painting.ts'
import { ALL_FORMATS, BlobSource, Input } from 'mediabunny'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { drawFilm } from './draw-film.ts'
import { openVideo } from './open-video.ts'

const source = new URL('../media/videos/dusk-lamp-clocks-on-clean.mp4', import.meta.url).href
const candle = new URL('../media/products/hearth-candle.webp', import.meta.url).href

const look = { k1: '#ff5a36', k2: '#fff4e0', start: 0, end: 0.9 }
const sticker = { x: 20, y: 60, nw: 186, nh: 207, minFont: 15, s: 1 }
const strip = { x: 0, y: 440, nw: 360, nh: 53, minFont: 30, s: 1 }
const layers: OverlayLayer[] = [
  { ...look, id: 'sticker', item: 'diecut', words: { offer: '25% off' }, ...sticker },
  { ...look, id: 'band', item: 'band.red', words: { band: '<Sale> & more' }, ...strip },
]
const caps: LibraryTextCaptions = {
  style: 'box',
  k1: '#ffb13d',
  k2: '#ffffff',
  fs: 30,
  y: 540,
  lines: [{ id: 'line', start: 0, end: 2, text: 'is warm all the way' }],
}

// Drawing a film keeps a whole processor busy, hence the long time limit.
test('a drawn film looks like the page at the same second', { timeout: 180_000 }, async () => {
  const clips = [
    { id: 'later', in: 5, out: 6 },
    { id: 'earlier', in: 1, out: 2 },
  ]
  const edits = { clips, caps, crop: null }
  const job = { media: 'video', source, fit: 'cover', layers, edits } as const
  const { file, poster, ...shape } = await drawFilm(job, () => {})
  expect(shape).toMatchObject({ media: 'video', width: 1080, height: 1920, seconds: 2 })

  const sound = await new Input({
    source: new BlobSource(file),
    formats: ALL_FORMATS,
  }).getPrimaryAudioTrack()
  expect(await sound?.computeDuration()).toBeCloseTo(2, 1)

  const film = URL.createObjectURL(file)
  for (const [second, inSource] of [
    [0.5, 5.5],
    [1.5, 1.5],
  ] as const) {
    const shown = await pictureOf(await frameOf(source, inSource), (frame) =>
      paintOn(frame, second),
    )
    const drawn = await pictureOf(await frameOf(film, second))
    expect(largestDifference(shown, drawn)).toBeLessThan(30)
  }
  // The poster shows the texts, which are gone by the middle of the film.
  const still = Object.assign(new Image(), { src: URL.createObjectURL(poster ?? new Blob()) })
  still.style.cssText = `${WHOLE};object-fit:cover`
  await still.decode()
  const picture = await pictureOf(still)
  const differenceAt = async (second: number) =>
    largestDifference(picture, await pictureOf(await frameOf(film, second)))
  expect(await differenceAt(0.45)).toBeLessThan((await differenceAt(1)) / 2)
})

/** The source video with a different time scale (units per second) and length in its header. */
async function withTimes(change: (scale: number) => [scale: number, length: number]) {
  const bytes = new DataView(await (await fetch(source)).arrayBuffer())
  const header = new TextDecoder('latin1').decode(bytes).indexOf('mdhd')
  const [scale, length] = change(bytes.getUint32(header + 16))
  bytes.setUint32(header + 16, scale)
  bytes.setUint32(header + 20, length)
  return openVideo(URL.createObjectURL(new Blob([bytes])))
}

test('text moves smoothly over a video with a low frame rate', async () => {
  const film = await withTimes((scale) => [scale / 5, 10 * scale])
  expect(film.frameRate).toBe(30)
})

test('a film whose last picture stays longer is drawn to its end', async () => {
  const film = await withTimes((scale) => [scale, 15 * scale])
  expect(film.duration).toBe(15)
  const context = new OffscreenCanvas(8, 8).getContext('2d')
  if (!context) throw new Error('There is no canvas')
  for await (const draw of film.frames([14.9])) draw(context, { x: 0, y: 0, w: 8, h: 8 })
  expect(context.getImageData(4, 4, 1, 1).data[3]).toBe(255)
})

test('a film that states too short a length is drawn to its end', async () => {
  const film = await withTimes((scale) => [scale, scale / 5])
  expect(film.duration).toBeGreaterThan(10)
})

test('a picture with nothing but still layers is drawn as a picture, in its own shape', async () => {
  const held = layers.map((layer) => ({ ...layer, still: 3600 }))
  const job = {
    media: 'image',
    source: candle,
    fit: 'contain',
    layers: held,
    edits: null,
  } as const
  const { file, ...shape } = await drawFilm(job, () => {})
  expect(file.type).toBe('image/jpeg')
  expect(shape).toMatchObject({ media: 'image', width: 1080, height: 1080, seconds: null })
})

test('a picture without a background is drawn on white', async () => {
  const clear = '<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="1080"/>'
  const source = `data:image/svg+xml,${encodeURIComponent(clear)}`
  const held = layers.slice(0, 1).map((layer) => ({ ...layer, still: 3600 }))
  const job = { media: 'image', source, fit: 'contain', layers: held, edits: null } as const
  const { file } = await drawFilm(job, () => {})
  const context = new OffscreenCanvas(1, 1).getContext('2d')
  // A corner that the sticker does not reach.
  context?.drawImage(await createImageBitmap(file), -1060, -1060)
  expect(context?.getImageData(0, 0, 1, 1).data[0]).toBe(255)
})

test('a text that cannot be drawn says what is wrong with it', async () => {
  const job = {
    media: 'video',
    source,
    fit: 'cover',
    layers: [{ ...layers[0], words: {} }],
  } as const
  await expect(drawFilm({ ...job, edits: null }, () => {})).rejects.toThrow(
    'Layer 1 (Sticker): it cannot be drawn without its offer.',
  )
})

const WHOLE = 'position:absolute;inset:0;width:360px;height:640px'

/** Paints the overlays on an element of the page, as they are at this second. */
function paintOn(frame: HTMLElement, seconds: number) {
  const host = document.createElement('div')
  host.style.cssText = WHOLE
  const sheet = document.createElement('style')
  sheet.textContent = KIT_CSS + LAYER_CSS
  const canvas = document.createElement('div')
  canvas.className = 'cv'
  host.attachShadow({ mode: 'open' }).append(sheet, canvas)
  frame.append(host)
  drawAt(paintDocument(canvas, { layers, caps }, 2), seconds)
}

async function frameOf(address: string, seconds: number) {
  const video = document.createElement('video')
  video.muted = true
  video.style.cssText = `${WHOLE};object-fit:cover`
  video.src = address
  // A frame's time is rounded in the file.
  video.currentTime = seconds + 0.01
  // On a busy machine, the frame only appears after the event "seeked".
  await new Promise((resolve) => video.requestVideoFrameCallback(resolve))
  return video
}

/** A screenshot of a video and the overlays that are painted on it. */
async function pictureOf(video: HTMLElement, paint?: (frame: HTMLElement) => void) {
  const frame = document.createElement('div')
  frame.style.cssText = 'position:fixed;top:0;left:0;width:360px;height:640px;z-index:9'
  frame.append(video)
  document.body.append(frame)
  paint?.(frame)
  const shot = { element: frame, base64: true, save: false, timeout: 60_000 } as const
  const base64 = await page.screenshot(shot)
  frame.remove()
  const picture = new Image()
  picture.src = `data:image/png;base64,${String(base64)}`
  await picture.decode()
  // Scales the picture down, so that differences at soft edges do not count.
  const context = new OffscreenCanvas(18, 32).getContext('2d')
  if (!context) throw new Error('There is no canvas')
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, 18, 32)
  return context.getImageData(0, 0, 18, 32).data
}

const largestDifference = (a: Uint8ClampedArray, b: Uint8ClampedArray) =>
  Math.max(...Array.from(a, (value, at) => Math.abs(value - (b[at] ?? 0))))
