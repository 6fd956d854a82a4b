import { expect } from '@playwright/test'
import { startSession } from './support/accounts.ts'
import { test } from './support/application.ts'

const VIDEO = 'plivan-media://server/api/media/videos/speckle-mug-weekdays.mp4'

/** Plays a video from its later half and reads the frame, as the editor does. */
const SEEK_AND_READ = `(async () => {
  const video = document.createElement('video')
  const next = (event) => new Promise((resolve, reject) => {
    video.addEventListener(event, resolve, { once: true })
    video.addEventListener('error', () => reject(new Error(video.error.message)), { once: true })
  })
  video.crossOrigin = 'anonymous'
  video.src = '${VIDEO}'
  await next('loadedmetadata')
  const { duration, videoWidth: width, videoHeight: height } = video
  video.currentTime = duration * 0.7
  await next('seeked')
  const context = new OffscreenCanvas(width, height).getContext('2d')
  context.drawImage(video, 0, 0)
  const { data } = context.getImageData(width / 2, height / 2, 8, 8)
  return { duration, at: video.currentTime, drawn: data.some((value) => value !== 0) }
})()`

test('a video of the server plays from any point, and its frames can be read', async ({ page }) => {
  await expect(page.evaluate(SEEK_AND_READ)).rejects.toThrow()
  await startSession(page)
  const { duration, at, drawn } = await page.evaluate<Record<string, number>>(SEEK_AND_READ)
  expect(at).toBeCloseTo(Number(duration) * 0.7)
  expect(drawn).toBe(true)
})
