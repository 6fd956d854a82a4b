import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createLivePlayer, type LivePlayer } from './live-player.ts'

const file = new URL(
  '../../../../plivan-service/media/videos/soap-trio-morning.mp4',
  import.meta.url,
).href

const ONE_FRAME = 1 / 24

let video: HTMLVideoElement
let player: LivePlayer

beforeEach(async () => {
  video = document.createElement('video')
  video.muted = true
  document.body.append(video)
  video.src = file
  await new Promise((ready) => video.addEventListener('canplaythrough', ready, { once: true }))
})

afterEach(() => {
  player.destroy()
  video.remove()
})

/** `parts` are in source time. */
function play(...parts: [number, number][]) {
  const clips = parts.map(([start, end], at) => ({ id: `part-${at}`, in: start, out: end }))
  player = createLivePlayer(video, { clips: () => clips })
  const times: number[] = []
  player.subscribe((seconds) => times.push(seconds))
  return { clips, times }
}

const settled = () => expect.poll(() => video.seeking).toBe(false)
const stopped = () => expect.poll(() => video.paused).toBe(true)

test('parts play in their order, whatever their place in the source', async () => {
  const { times } = play([5, 5.5], [1, 1.5])
  player.seek(0)
  player.play()
  await expect.poll(() => video.currentTime).toBeLessThan(2)
  await stopped()
  await settled()
  // The last frame stays visible, and the clock shows the full length.
  expect(video.currentTime).toBeCloseTo(1.45)
  expect(player.time).toBe(1)
  // The element's clock runs up to a frame ahead of the picture.
  expect(times.filter((time, at) => time < (times[at - 1] ?? 0) - ONE_FRAME)).toEqual([])
})

test('a part that reaches the end of the file hands over to the next one', async () => {
  play([video.duration - 0.3, video.duration], [2, 2.3])
  player.seek(0)
  player.play()
  await expect.poll(() => player.time).toBeCloseTo(0.6)
  await settled()
  expect(video.currentTime).toBeCloseTo(2.25)
})

test('the video plays without a jump where it was split but not cut', async () => {
  play([1, 1.4], [1.4, 6])
  player.seek(0)
  await settled()
  const jumps = vi.fn<() => void>()
  video.addEventListener('seeking', jumps)
  player.play()
  await expect.poll(() => player.time).toBeGreaterThan(0.5)
  expect(jumps).not.toHaveBeenCalled()
})

test('at the end, Play starts from the beginning', async () => {
  play()
  player.seek(99)
  await settled()
  expect(player.time).toBe(video.duration)
  player.toggle()
  await expect.poll(() => video.currentTime).toBeGreaterThan(0.05)
  expect(video.currentTime).toBeLessThan(2)
  player.toggle()
  await stopped()
})

test('of several quick jumps the last one counts', async () => {
  const { times } = play([0, 8])
  player.seek(2)
  player.seek(6)
  player.seek(4)
  expect(player.time).toBe(4)
  times.length = 0
  await expect.poll(() => video.currentTime).toBeCloseTo(4)
  await settled()
  expect(new Set(times)).toEqual(new Set([4]))
})

test('a jump counts even if it is made just as the video reaches an earlier one', async () => {
  play([0, 8])
  player.seek(2)
  player.seek(6)
  // This event fires just before `seeked`.
  video.addEventListener('timeupdate', () => player.seek(4), { once: true })
  await expect.poll(() => video.currentTime).toBe(4)
  await settled()
  expect([player.time, video.currentTime]).toEqual([4, 4])
})

test('if two parts show the same stretch, the clock follows the one that is playing', async () => {
  play([1, 3], [2, 4])
  player.jump(2.5)
  await settled()
  expect(video.currentTime).toBeCloseTo(2.5)
  player.play()
  await expect.poll(() => player.time).toBeGreaterThan(2.6)
  expect(player.time).toBeCloseTo(video.currentTime, 0)
  expect(player.time).toBeLessThan(3.2)
})

test('playback follows changes to the clips', async () => {
  const { clips } = play([0, 2], [4, 8])
  player.seek(3)
  player.play()
  await expect.poll(() => player.time).toBeGreaterThan(3.1)
  clips.splice(1, 1)
  await stopped()
  await settled()
  expect([player.time, video.currentTime]).toEqual([2, 1.95])
})
