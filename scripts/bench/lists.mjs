/** Whether the kit's long lists scroll without a dropped frame, beside a bare page as long. */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { build, preview } from 'vite'
import { findBrowser } from '../../src/runtime/find-browser.mjs'
import { projectFolder } from '../project.mjs'
import { print } from './print.mjs'

const LISTS = { table: 'A table of 5000 rows', tiles: '10,000 tiles' }
/** A turning wheel, and a flick that crosses dozens of rows a frame. */
const SPEEDS = { 'by the wheel': 3000, 'by a flick': 20_000 }
const SCROLL_MS = 3000
const FRAME_MS = 1000 / 60

const folder = mkdtempSync(join(tmpdir(), 'zorvel-bench-'))
const kitPage = {
  root: join(projectFolder, 'packages/plivan-ui/kit-page'),
  configFile: join(projectFolder, 'vite.config.ts'),
  logLevel: 'error',
  build: { outDir: folder },
  environments: { client: { build: { outDir: folder } } },
}
await build(kitPage)
const server = await preview({ ...kitPage, preview: { port: 0, host: '127.0.0.1' } })
const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage({ viewport: { width: 1440, height: 900 } })
const [address] = server.resolvedUrls.local

for (const [list, name] of Object.entries(LISTS)) {
  for (const [how, speed] of Object.entries(SPEEDS)) {
    await page.goto(`${address}?list=${list}`)
    await page.locator('main').waitFor()
    // A page that is still coming in is not what is measured.
    await page.waitForTimeout(1000)
    const height = await page.evaluate(() => document.querySelector('main').scrollHeight)
    report(`${name}, ${how}`, await scroll(speed))
    // Its script would go on in the bare page.
    await page.goto('about:blank')
    await page.setContent(
      `<main style="height:100vh;overflow:auto"><div style="height:${height}px">`,
    )
    report('  a bare page', await scroll(speed))
  }
}

await browser.close()
await server.close()
rmSync(folder, { recursive: true, force: true })

/**
 * Scrolls as a hand would. Gives the time from each frame to the next, and how long the page itself
 * worked for one, which other programs on the machine do not lengthen.
 */
async function scroll(speed) {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  await page.evaluate(() => {
    window.frameTimes = []
    let last = performance.now()
    const watch = (now) => {
      window.frameTimes.push(now - last)
      last = now
      requestAnimationFrame(watch)
    }
    requestAnimationFrame(watch)
  })
  const before = await workOf(session)
  await session.send('Input.synthesizeScrollGesture', {
    x: 700,
    y: 500,
    yDistance: -speed * (SCROLL_MS / 1000),
    speed,
    gestureSourceType: 'mouse',
  })
  const work = (await workOf(session)) - before
  const frames = await page.evaluate('frameTimes')
  return { frames, work: work / frames.length }
}

async function workOf(session) {
  const { metrics } = await session.send('Performance.getMetrics')
  return 1000 * metrics.find(({ name }) => name === 'TaskDuration').value
}

function report(what, { frames, work }) {
  const drawn = frames.length
  const dropped = frames.reduce(
    (sum, time) => sum + Math.max(0, Math.round(time / FRAME_MS) - 1),
    0,
  )
  print(
    what,
    `${dropped} of ${drawn + dropped} frames dropped, ${work.toFixed(1)} ms of work for each`,
  )
}
