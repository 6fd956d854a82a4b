/** Measures the everyday start: the session was kept, so the application opens on Home. */
import { setTimeout as wait } from 'node:timers/promises'
import { openKeyStore } from './key-store.mjs'
import { middleOf, ms, print } from './print.mjs'
import { ACCOUNT } from './sign-in.mjs'
import { endWindows, folder, openWindow } from './windows.mjs'

const ROUNDS = 7
/** Long enough for the clips on Home to start playing. */
const LOOKED_AROUND_MS = 6000

await openKeyStore(folder)
const { page, close } = await openWindow('morning')
await page.evaluate(`plivan.auth.email.login(${JSON.stringify(ACCOUNT)})`)
await page.reload()
await page.locator('#plivan-shell').waitFor()
await close()

const times = { bare: [], morning: [] }
const memory = {}
let scripts = 0
for (let round = 0; round <= ROUNDS; round += 1) {
  for (const kind of ['bare', 'morning']) {
    const window = await openWindow(kind)
    const shown = await window.page.evaluate(firstLook, kind === 'morning' && '#plivan-shell')
    // The first round does not count, because the browser still creates its own files.
    if (round > 0) times[kind].push(shown.at - window.started)
    if (round === ROUNDS) {
      scripts = shown.scripts
      await wait(LOOKED_AROUND_MS)
      if (process.platform === 'linux') memory[kind] = window.memory()
    }
    await window.close()
  }
}
endWindows()

/**
 * Returns the time at which an element's content was first painted, and how many scripts had loaded
 * by then.
 */
async function firstLook(selector) {
  const paints = await new Promise((resolve) => {
    const seen = []
    new PerformanceObserver((list) => {
      seen.push(...list.getEntries())
      if (seen.some(isWanted)) resolve(seen)
    }).observe({ type: 'largest-contentful-paint', buffered: true })
  })
  function isWanted({ element }) {
    return !selector || Boolean(element?.closest(selector))
  }
  const { startTime } = paints.find(isWanted)
  const scripts = performance
    .getEntriesByType('resource')
    .filter(({ name, responseEnd }) => name.endsWith('.js') && responseEnd < startTime)
  return { at: performance.timeOrigin + startTime, scripts: scripts.length }
}

const [bare, morning] = [middleOf(times.bare), middleOf(times.morning)]
print('Start to first paint, a bare browser window', ms(bare))
print('  to Home, with a kept session', `${ms(morning)}, ${(morning / bare).toFixed(2)} times`)
print('Scripts before Home', scripts)
if (memory.bare) {
  print('Memory of all processes, a bare browser window', `${Math.round(memory.bare)} MB`)
  print('  Home with its clips playing', `${Math.round(memory.morning)} MB`)
}
