/** Opens windows the way people do, and records when each was started. */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { createServer } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { chromium } from '@playwright/test'
import { findBrowser } from '../../src/runtime/browser/find-browser.mjs'
import { answers, startDemoService } from '../demo-service.mjs'
import { projectFolder } from '../project.mjs'
import { memoryOf } from './memory.mjs'
import { openScreen } from './screen.mjs'

/** Attaching to a window that is still opening would slow it down. */
const SETTLED_MS = 1500
export const folder = mkdtempSync(join(tmpdir(), 'zorvel-bench-'))

const PAGE = '<title>Bare</title><body style="background:black;color:white">Hello'
const headless = !(await openScreen())
if (headless) console.log('There is no screen, so hidden windows are measured. They open faster.')
const BARE_FLAGS = [
  '--no-first-run',
  '--password-store=basic',
  '--remote-debugging-port=0',
  ...(headless ? ['--headless=new'] : []),
  ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
]

const service = await startDemoService()
// Leaves nothing running when a measurement fails.
process.once('exit', () => service.end())
// On its first start, the service creates the demo shop, which takes a while.
while (!(await answers(service.url))) await wait(20)
const barePage = createServer((_, response) => {
  response.setHeader('content-type', 'text/html').end(PAGE)
}).listen(0, '127.0.0.1')
await once(barePage, 'listening')
const env = {
  PLIVAN_HEADLESS: headless ? '1' : '0',
  PLIVAN_SAVE_DIR: join(folder, 'saved'),
  // Node.js reads such certificates at each start; few machines have any.
  NODE_EXTRA_CA_CERTS: '',
}
/** Without a key store, the application keeps no session and asks for no password. */
const NO_KEYS = { DBUS_SESSION_BUS_ADDRESS: 'disabled:' }
const server = { PLIVAN_SERVER_URL: service.url, PLIVAN_ZORVEL_API_ORIGIN: service.url }

/** One of our programs, with its own data folder. */
const ours = (program, settings) => (data) => [
  process.execPath,
  [program],
  { ...env, ...settings, PLIVAN_USER_DATA_DIR: data },
]
const APPLICATION = 'dist/main/main.js'
const bareServer = `http://127.0.0.1:${barePage.address().port}`

/** The ways to open a window: program, arguments, environment, and the folder for its data. */
const WINDOWS = {
  bare: (data) => [
    findBrowser(),
    [`--app=data:text/html,${PAGE}`, `--user-data-dir=${data}/window`, ...BARE_FLAGS],
  ],
  /**
   * The application's window with the bare page: the part of the start that a faster page could not
   * shorten.
   */
  empty: ours(APPLICATION, { ...NO_KEYS, ...server, PLIVAN_PAGE_SERVER: bareServer }),
  application: ours(APPLICATION, { ...NO_KEYS, ...server }),
  /** The application with a key store, so that it keeps the session of an earlier sign-in. */
  morning: ours(APPLICATION, server),
  command: ours('scripts/start.mjs', NO_KEYS),
}

export async function openWindow(kind) {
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
  return {
    page,
    started,
    memory: () => memoryOf(child.pid),
    close: async () => {
      const session = await browser.newBrowserCDPSession()
      await Promise.all([once(child, 'exit'), session.send('Browser.close')])
    },
  }
}

async function portIn(file) {
  for (;;) {
    // The browser creates the file before it writes the port into it.
    const [port] = existsSync(file) ? readFileSync(file, 'utf8').split('\n', 1) : []
    if (port) return port
    await wait(20)
  }
}

export function endWindows() {
  service.end()
  barePage.close()
  rmSync(folder, { recursive: true, force: true })
}
