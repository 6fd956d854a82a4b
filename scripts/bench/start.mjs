/** What the application adds to a bare browser window, in time and memory. */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { createServer } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import { chromium } from '@playwright/test'
import { findBrowser } from '../../src/runtime/browser/find-browser.mjs'
import { startDemoService } from '../demo-service.mjs'
import { projectFolder } from '../project.mjs'
import { memoryOf } from './memory.mjs'
import { middleOf, ms, print } from './print.mjs'
import { openScreen } from './screen.mjs'

const ROUNDS = 5
/** Attaching to a window that is still opening would slow it down. */
const SETTLED_MS = 1500
const folder = mkdtempSync(join(tmpdir(), 'zorvel-bench-'))

const PAGE = '<title>Bare</title><body style="background:black;color:white">Hello'
const headless = !(await openScreen())
if (headless) console.log('Without a screen hidden windows are measured, which open sooner.')
const BARE_FLAGS = [
  '--no-first-run',
  '--password-store=basic',
  '--remote-debugging-port=0',
  ...(headless ? ['--headless=new'] : []),
  ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
]

const service = await startDemoService()
const barePage = createServer((_, response) => {
  response.setHeader('content-type', 'text/html').end(PAGE)
}).listen(0, '127.0.0.1')
await once(barePage, 'listening')
const env = {
  PLIVAN_HEADLESS: headless ? '1' : '0',
  PLIVAN_SAVE_DIR: join(folder, 'saved'),
  DBUS_SESSION_BUS_ADDRESS: 'disabled:',
  // Node.js reads such certificates at each start; few machines have any.
  NODE_EXTRA_CA_CERTS: '',
}
const server = { PLIVAN_SERVER_URL: service.url, PLIVAN_ZORVEL_API_ORIGIN: service.url }

/** Each way to open a window: program, arguments, environment and where the window keeps its data. */
const WINDOWS = {
  bare: (data) => [
    findBrowser(),
    [`--app=data:text/html,${PAGE}`, `--user-data-dir=${data}/window`, ...BARE_FLAGS],
  ],
  /** The application's window with the bare page: what the page itself cannot make faster. */
  empty: (data) => [
    process.execPath,
    ['dist/main/main.js'],
    {
      ...env,
      ...server,
      PLIVAN_USER_DATA_DIR: data,
      PLIVAN_PAGE_SERVER: `http://127.0.0.1:${barePage.address().port}`,
    },
  ],
  application: (data) => [
    process.execPath,
    ['dist/main/main.js'],
    { ...env, ...server, PLIVAN_USER_DATA_DIR: data },
  ],
  command: (data) => [
    process.execPath,
    ['scripts/start.mjs'],
    { ...env, PLIVAN_USER_DATA_DIR: data },
  ],
}

async function open(kind) {
  const data = join(folder, kind)
  const portFile = join(data, 'window/DevToolsActivePort')
  rmSync(portFile, { force: true })
  const [program, args, settings] = WINDOWS[kind](data)
  const started = Date.now()
  const options = { cwd: projectFolder, env: { ...process.env, ...settings }, stdio: 'ignore' }
  const child = spawn(program, args, options)
  await wait(SETTLED_MS)
  const port = await portIn(portFile)
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`, { noDefaults: true })
  const [page] = browser.contexts()[0].pages()
  const [firstPaint, signIn] = (await page.evaluate(paintTimes)).map((at) => at - started)
  return {
    page,
    firstPaint,
    signIn,
    memory: () => memoryOf(child.pid),
    close: async () => {
      const session = await browser.newBrowserCDPSession()
      await Promise.all([once(child, 'exit'), session.send('Browser.close')])
    },
  }
}

/** When the page first painted, and when the sign-in was to be seen. It knows, however late it is asked. */
async function paintTimes() {
  const entries = await new Promise((resolve) => {
    const observer = new PerformanceObserver((list) => resolve(list.getEntries()))
    observer.observe({ type: 'largest-contentful-paint', buffered: true })
  })
  const [paint] = performance.getEntriesByName('first-contentful-paint')
  const signIn = entries.find(({ element }) => element?.closest('main')?.querySelector('form'))
  return [paint, signIn ?? paint].map(({ startTime }) => performance.timeOrigin + startTime)
}

async function portIn(file) {
  for (;;) {
    // The browser makes the file before it writes the port into it.
    const [port] = existsSync(file) ? readFileSync(file, 'utf8').split('\n', 1) : []
    if (port) return port
    await wait(20)
  }
}

const times = { bare: [], empty: [], application: [], signIn: [], command: [] }
const memory = {}
let scripts = { first: [], later: [] }
for (let round = 0; round <= ROUNDS; round += 1) {
  for (const kind of Object.keys(WINDOWS)) {
    const { page, firstPaint, signIn, memory: read, close } = await open(kind)
    // The first round makes the browser's own files.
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
service.end()
barePage.close()
rmSync(folder, { recursive: true, force: true })

/** The page's scripts: those that its first picture waits for, and those that load behind it. */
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
print('Scripts before the first picture, packed', packed(scripts.first))
print('  loaded behind it', packed(scripts.later))
