/** Compares file transfers through the main process with plain requests. */
import { spawnSync } from 'node:child_process'
import { createWriteStream, mkdtempSync, openAsBlob, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { projectFolder, stop } from '../project.mjs'
import { openApplication } from './open-application.mjs'
import { middleOf, ms, print } from './print.mjs'
import { signIn } from './sign-in.mjs'

const VIDEO_MB = 200
const THUMBNAILS = 200
const AT_ONCE = 10
const ROUNDS = 3
const MEDIA = join(projectFolder, 'packages/plivan-service/media/videos')

const folder = mkdtempSync(join(tmpdir(), 'zorvel-bench-files-'))
const video = join(folder, 'long.mp4')
makeVideo()
const { page, url, close } = await openApplication()

const megabytes = statSync(video).size / 1e6
const token = await signIn(url)
await pickVideo()

const uploads = { bridge: [], plain: [] }
const downloads = { bridge: [], plain: [] }
let id
for (let round = 0; round < ROUNDS; round += 1) {
  uploads.bridge.push(await timed(async () => (id = await page.evaluate(uploadPicked))))
  uploads.plain.push(await timed(uploadPlainly))
  const path = `/api/uploads/${id}`
  downloads.bridge.push(
    await timed(() => page.evaluate((path) => window.plivan.download(path, 'long.mp4'), path)),
  )
  downloads.plain.push(await timed(() => downloadPlainly(path)))
}
const rate = (times) => `${Math.round(megabytes / (middleOf(times) / 1000))} MB/s`
print(`Upload of ${Math.round(megabytes)} MB by the application`, rate(uploads.bridge))
print('  by a plain request', rate(uploads.plain))
print('Download by the application', rate(downloads.bridge))
print('  by a plain request', rate(downloads.plain))

const picture = await pictureAddress()
const addresses = Array.from({ length: THUMBNAILS }, (_, at) => `${picture}?copy=${at}`)
print(`${THUMBNAILS} thumbnails`, ms(await page.evaluate(showThumbnails, addresses)))
const { opened, seeks } = await page.evaluate(seekAround, `plivan-media://server/api/uploads/${id}`)
print('Opening a long video, until its length is known', ms(opened))
print('  a jump within it, median', ms(middleOf(seeks)))
print('  worst case', ms(Math.max(...seeks)))
const longest = await page.evaluate(longestFrameWhileUploading, AT_ONCE)
print(`${AT_ONCE} uploads at once: longest time without a frame`, ms(longest))

await close()
rmSync(folder, { recursive: true, force: true })

async function timed(run) {
  const started = performance.now()
  await run()
  return performance.now() - started
}

/** Repeats a clip of the demo shop until the video is large enough. */
function makeVideo() {
  const clip = join(MEDIA, 'speckle-mug-weekdays.mp4')
  const times = Math.ceil((VIDEO_MB * 1e6) / statSync(clip).size)
  const input = ['-stream_loop', String(times), '-i', clip]
  const made = spawnSync('ffmpeg', [...input, '-c', 'copy', '-movflags', 'faststart', video])
  if (made.status !== 0) stop('Measuring files needs ffmpeg, to make a long video.')
}

/** Chooses the video as the file picker would: the page gets the file, but none of its bytes. */
async function pickVideo() {
  await page.evaluate(() => {
    const input = Object.assign(document.createElement('input'), { type: 'file', id: 'picked' })
    document.body.append(input)
  })
  const session = await page.context().newCDPSession(page)
  const { root } = await session.send('DOM.getDocument')
  const input = { nodeId: root.nodeId, selector: '#picked' }
  const { nodeId } = await session.send('DOM.querySelector', input)
  await session.send('DOM.setFileInputFiles', { files: [video], nodeId })
}

async function uploadPlainly() {
  const body = new FormData()
  body.set('file', await openAsBlob(video), 'long.mp4')
  const headers = { authorization: `Bearer ${token}` }
  const answer = await fetch(`${url}/api/uploads`, { method: 'POST', headers, body })
  if (!answer.ok) throw new Error(await answer.text())
}

async function downloadPlainly(path) {
  const answer = await fetch(url + path, { headers: { authorization: `Bearer ${token}` } })
  await pipeline(answer.body, createWriteStream(join(folder, 'copy.mp4')))
}

async function pictureAddress() {
  const headers = { authorization: `Bearer ${token}` }
  const { items } = await (
    await fetch(`${url}/api/library/assets?type=image_ad`, { headers })
  ).json()
  return `plivan-media://server/api/library/assets/${items[0].id}/file`
}

// These run in the page.

async function uploadPicked() {
  const [file] = document.querySelector('#picked').files
  const { body } = await window.plivan.upload(file, file.name, file.type)
  return body.id
}

async function showThumbnails(addresses) {
  const started = performance.now()
  const pictures = addresses.map((address) => {
    const picture = new Image()
    picture.src = address
    return picture.decode()
  })
  await Promise.all(pictures)
  return performance.now() - started
}

async function seekAround(address) {
  const video = document.createElement('video')
  const next = (event) =>
    new Promise((resolve, reject) => {
      video.addEventListener(event, resolve, { once: true })
      video.addEventListener('error', () => reject(new Error(video.error.message)), { once: true })
    })
  const started = performance.now()
  video.src = address
  await next('loadedmetadata')
  const opened = performance.now() - started
  const seeks = []
  for (const place of [0.9, 0.1, 0.5, 0.7, 0.3, 0.95, 0.2, 0.6]) {
    const from = performance.now()
    video.currentTime = video.duration * place
    await next('seeked')
    seeks.push(performance.now() - from)
  }
  return { opened, seeks }
}

async function longestFrameWhileUploading(count) {
  const [file] = document.querySelector('#picked').files
  const part = file.slice(0, 20_000_000)
  let longest = 0
  let last = performance.now()
  let over = false
  const watch = (now) => {
    longest = Math.max(longest, now - last)
    last = now
    if (!over) requestAnimationFrame(watch)
  }
  requestAnimationFrame(watch)
  const uploads = Array.from({ length: count }, () =>
    window.plivan.upload(part, 'part.mp4', 'video/mp4'),
  )
  await Promise.all(uploads)
  over = true
  return longest
}
