import { expect, type Page } from '@playwright/test'
import { LibraryPageSchema } from '@plivan/contract/records/library.ts'
import { startSession } from './support/accounts.ts'
import { test } from './support/application.ts'

/** Plays a video from its later half and reads the frame, as the editor does. */
const seekAndRead = (page: Page, address: string) =>
  page.evaluate<Record<string, number>>(`(async () => {
  const video = document.createElement('video')
  const next = (event) => new Promise((resolve, reject) => {
    video.addEventListener(event, resolve, { once: true })
    video.addEventListener('error', () => reject(new Error(video.error.message)), { once: true })
  })
  video.crossOrigin = 'anonymous'
  video.src = ${JSON.stringify(address)}
  await next('loadedmetadata')
  const { duration, videoWidth: width, videoHeight: height } = video
  video.currentTime = duration * 0.7
  await next('seeked')
  const context = new OffscreenCanvas(width, height).getContext('2d')
  let drawn = false
  // On a busy machine the picture follows the event.
  for (let frames = 0; frames < 60 && !drawn; frames += 1) {
    await new Promise(requestAnimationFrame)
    context.drawImage(video, 0, 0)
    const { data } = context.getImageData(width / 2, height / 2, 8, 8)
    drawn = data.some((value) => value !== 0)
  }
  return { duration, at: video.currentTime, drawn }
})()`)

async function finishedVideo(page: Page) {
  const { body } = await page.evaluate<{ body: unknown }>(
    `plivan.request('/api/library/assets?type=video&status=ready')`,
  )
  const [video] = LibraryPageSchema.parse(body).items
  if (!video) throw new Error('The demo organisation has no video.')
  return video
}

test('a video plays from any point and its frames can be read', async ({ page, application }) => {
  await startSession(page)
  const { id, url } = await finishedVideo(page)
  const ownAddress = `plivan-media://server/api/library/assets/${id}/file`

  for (const address of [ownAddress, url]) {
    const { duration, at, drawn } = await seekAndRead(page, address)
    expect(at, address).toBeCloseTo(Number(duration) * 0.7)
    expect(drawn, address).toBe(true)
  }

  // Without a session, the server's own address shows nothing, but the public one still works.
  await page.evaluate('plivan.auth.signOut()')
  // The page may have cached what it has just played, so the request uses a different address.
  await expect(seekAndRead(page, `${ownAddress}?again`)).rejects.toThrow()
  await seekAndRead(page, url)

  // The system browser is sent to the demo service, because the public host does not exist.
  await page.evaluate(`plivan.openExternal(${JSON.stringify(url)})`)
  await expect.poll(() => application.opened()).toHaveLength(1)
  const [opened = ''] = application.opened()
  expect(opened.startsWith(application.serviceUrl)).toBe(true)
  expect((await fetch(opened)).headers.get('content-type')).toBe('video/mp4')
})

/** Uploads a script and tries to run it, from a frame that has the page's own origin. */
const RUN_UPLOADED_SCRIPT = `(async () => {
  const script = new File(['parent.ranUploaded = true'], 'notes.js', { type: 'text/javascript' })
  const { body } = await plivan.upload(script, script.name, script.type)
  const address = '/~media/api/uploads/' + body.id
  // Asked for as a picture, it might stay in the browser's store, from which scripts are taken too.
  const picture = new Image()
  picture.src = address
  await new Promise((resolve) => (picture.onerror = resolve))
  const frame = document.createElement('iframe')
  frame.srcdoc = '<script src="' + address + '"></script>'
  await new Promise((resolve) => {
    frame.onload = resolve
    document.body.append(frame)
  })
  return globalThis.ranUploaded === true
})()`

test('an uploaded file never runs as a script of the page', async ({ page }) => {
  await startSession(page)
  expect(await page.evaluate(RUN_UPLOADED_SCRIPT)).toBe(false)
})
