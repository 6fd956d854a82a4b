import { expect, test } from 'vitest'
import { buildFilmstrip, filmstrip, stripTiles } from './filmstrip.ts'

const clip = (file: string) =>
  new URL(`../../../../plivan-service/media/videos/${file}.mp4`, import.meta.url).href

test.each([
  // The centres of the tiles are at 4.625 and 5.875 s.
  ['a stretch in the middle', 4, 2, 40, [2, 2]],
  // The centre of the last tile would be past the end, at 20.875 s.
  ['a stretch up to the end', 18, 2, 60, [9, 9, 9]],
  ['nothing', 4, 0, 40, []],
])('%s is shown by the frames at its times', (_, from, span, pps, tiles) => {
  expect(stripTiles({ frames: 10, frameWidth: 50 }, 20, from, span, pps)).toEqual(tiles)
})

test('the frames of a video are read once, and again after a failure', async () => {
  const src = clip('soap-trio-morning')
  const reading = filmstrip(src, 3)
  expect(filmstrip(src, 3)).toBe(reading)
  const frames = await reading
  expect(frames).toHaveLength(3)
  expect(new Set(frames.map(({ url }) => url)).size).toBe(3)

  const gone = filmstrip('data:video/mp4,gone')
  await expect(gone).rejects.toThrow('The video could not be read')
  const again = filmstrip('data:video/mp4,gone')
  expect(again).not.toBe(gone)
  await expect(again).rejects.toThrow('could not be read')
})

test('a strip holds the whole video in one picture, unless it is cancelled', async () => {
  const options = { src: clip('soap-trio-morning'), sourceDuration: 9, frames: 4, height: 64 }
  const strip = await buildFilmstrip(options)
  const picture = new Image()
  picture.src = strip?.url ?? ''
  await picture.decode()
  expect([picture.width, picture.height]).toEqual([4 * (strip?.frameWidth ?? 0), 64])

  const wait = new AbortController()
  const cancelled = buildFilmstrip({ ...options, signal: wait.signal })
  wait.abort()
  expect(await cancelled).toBeNull()
  expect(await buildFilmstrip({ ...options, src: 'data:video/mp4,gone' })).toBeNull()
})
