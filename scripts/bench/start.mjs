/** Measures how much time and memory the application adds to a bare browser window. */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import { projectFolder } from '../project.mjs'
import { middleOf, ms, print } from './print.mjs'
import { endWindows, openWindow } from './windows.mjs'

const ROUNDS = 5
const KINDS = ['bare', 'empty', 'application', 'command']

/**
 * Returns the times at which the page first painted and the sign-in appeared. The browser records
 * them, so this may run later.
 */
async function paintTimes() {
  const entries = await new Promise((resolve) => {
    const observer = new PerformanceObserver((list) => resolve(list.getEntries()))
    observer.observe({ type: 'largest-contentful-paint', buffered: true })
  })
  const [paint] = performance.getEntriesByName('first-contentful-paint')
  const signIn = entries.find(({ element }) => element?.closest('main')?.querySelector('form'))
  return [paint, signIn ?? paint].map(({ startTime }) => performance.timeOrigin + startTime)
}

const times = { bare: [], empty: [], application: [], signIn: [], command: [] }
const memory = {}
let scripts = { first: [], later: [] }
for (let round = 0; round <= ROUNDS; round += 1) {
  for (const kind of KINDS) {
    const { page, started, memory: read, close } = await openWindow(kind)
    const [firstPaint, signIn] = (await page.evaluate(paintTimes)).map((at) => at - started)
    // The first round does not count, because the browser still creates its own files.
    if (round > 0) times[kind].push(firstPaint)
    if (round > 0 && kind === 'application') times.signIn.push(signIn)
    if (round === ROUNDS && process.platform === 'linux') {
      await wait(2000)
      memory[kind] = read()
      if (kind === 'application') scripts = await scriptsOf(page)
    }
    await close()
  }
}
endWindows()

/** The page's scripts: those that load before the first paint, and those that load after it. */
async function scriptsOf(page) {
  const scripts = await page.evaluate(() => {
    const [{ startTime: painted }] = performance.getEntriesByName('first-contentful-paint')
    return performance
      .getEntriesByType('resource')
      .map(({ name, startTime }) => ({ path: new URL(name).pathname, first: startTime < painted }))
      .filter(({ path }) => path.endsWith('.js'))
  })
  const read = ({ path }) => readFileSync(join(projectFolder, 'dist/renderer', path))
  return {
    first: scripts.filter(({ first }) => first).map(read),
    later: scripts.filter(({ first }) => !first).map(read),
  }
}

const [bare, empty, application, signIn, command] = Object.values(times).map(middleOf)
const besideBare = (time) => `${ms(time)}, ${(time / bare).toFixed(2)} times`
const packed = (scripts) => {
  const bytes = scripts.reduce((sum, script) => sum + gzipSync(script).length, 0)
  return `${Math.round(bytes / 1000)} kB`
}
print('Start to first paint, a bare browser window', ms(bare))
print('  the same page in the application’s window', besideBare(empty))
print('  the application', besideBare(application))
print('  its sign-in window', besideBare(signIn))
print('  by the start command, with the demo service', ms(command))
if (memory.bare) {
  print('Memory of all processes, a bare browser window', `${Math.round(memory.bare)} MB`)
  print('  the application', `${Math.round(memory.application)} MB`)
}
print('Scripts before the first paint, compressed', packed(scripts.first))
print('  loaded after it', packed(scripts.later))
