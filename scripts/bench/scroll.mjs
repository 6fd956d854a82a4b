import { print } from './print.mjs'

/** Scroll speeds in pixels per second. */
export const SPEEDS = { 'by the wheel': 3000, 'by a flick': 20_000 }
const SCROLL_MS = 3000
const FRAME_MS = 1000 / 60

/** Scrolls a page as a person would, and prints how smoothly it was drawn. */
export const reportScroll = (what, page, speed) =>
  reportFrames(what, page, (session) =>
    session.send('Input.synthesizeScrollGesture', {
      x: 700,
      y: 500,
      yDistance: -speed * (SCROLL_MS / 1000),
      speed,
      gestureSourceType: 'mouse',
    }),
  )

/** Prints how smoothly the page was drawn while `act` ran. */
export async function reportFrames(what, page, act) {
  const { frames, work } = await watchFrames(page, act)
  const drawn = frames.length
  const dropped = frames.reduce(
    (sum, time) => sum + Math.max(0, Math.round(time / FRAME_MS) - 1),
    0,
  )
  print(
    what,
    `${dropped} of ${drawn + dropped} frames dropped, ${work.toFixed(1)} ms of work per frame`,
  )
}

/**
 * Returns the time from each frame to the next, and the page's own processor time per frame, which
 * other programs on the machine do not affect.
 */
async function watchFrames(page, act) {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  await page.evaluate(() => {
    cancelAnimationFrame(window.frameWatch)
    window.frameTimes = []
    let last = performance.now()
    const watch = (now) => {
      window.frameTimes.push(now - last)
      last = now
      window.frameWatch = requestAnimationFrame(watch)
    }
    window.frameWatch = requestAnimationFrame(watch)
  })
  const before = await workOf(session)
  await act(session)
  const work = (await workOf(session)) - before
  const frames = await page.evaluate('frameTimes')
  return { frames, work: work / frames.length }
}

async function workOf(session) {
  const { metrics } = await session.send('Performance.getMetrics')
  return 1000 * metrics.find(({ name }) => name === 'TaskDuration').value
}
