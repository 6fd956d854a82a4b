import { spawn } from 'node:child_process'
import type { Readable, Writable } from 'node:stream'
import { setTimeout as wait } from 'node:timers/promises'
import { ComputerError } from '../computer-error.ts'
import { dialogEnvironment } from '../dialogs/system-program.ts'
import { attachToPage } from '../page/page-session.ts'
import type { DesktopOptions } from '../runtime.ts'
import { browserFlags } from './browser-flags.ts'
import { browserFolder, prepareBrowserFolder } from './browser-folder.ts'
import { openBrowserPipe } from './browser-pipe.ts'
import { findBrowser, programBehind } from './find-browser.mjs'

const NO_BROWSER =
  'No browser was found that can show the window: install Chromium, Google Chrome, Microsoft Edge or Brave.'
const NO_DISPLAY =
  'There is no display to open a window on: start the application from a desktop session.'
const POLICY_FORBIDS =
  'The window cannot open because a policy of this computer forbids remote debugging in the browser.'
const noDataFolder = (folder: string) =>
  `The application cannot keep its files in ${folder}: make sure that you may write there and that the disk is not full.`

const FORBIDDEN = /remote debugging is disallowed/i
const ANSWER_WAIT_MS = 60_000

/**
 * On Windows, the first start after a browser update only installs the new version. That version is
 * then started without a connection to this process, and ends.
 */
const TRIES = 3
const RETRY_MS = 1000

/**
 * Starts the browser process that shows the window. It ends with the window, or with this process.
 * `ended` resolves to the cause of a crash, or to null when the window was closed normally.
 */
export async function launchBrowser(options: DesktopOptions, port: number) {
  const program = findBrowser()
  const reason = missingForWindow(options.headless)
  if (!program || reason) throw new ComputerError(reason ?? NO_BROWSER)

  const userDataDir = browserFolder(options.dataDir)
  try {
    prepareBrowserFolder(userDataDir)
  } catch {
    throw new ComputerError(noDataFolder(options.dataDir))
  }
  const flags = browserFlags(options, userDataDir, port)
  for (let tries = 1; ; tries += 1) {
    const { opened, said, isOver } = await startBrowser(programBehind(program), flags)
    if (opened) return opened
    if (!isOver || tries === TRIES) throw startFailure(said, options.dataDir)
    await wait(RETRY_MS)
  }
}

/** `isOver` is true when the browser ended normally without showing a window. */
async function startBrowser(program: string, flags: string[]) {
  const browser = spawn(program, flags, {
    stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
    // A signal to the whole process group would end the browser before it has stored the page's
    // data. It ends normally when the pipe to this process closes.
    detached: true,
    env: dialogEnvironment(),
  })
  // The browser's error output, which explains a failed start.
  let said = ''
  const ended = new Promise<string | null>((resolve) => {
    browser.on('exit', (code, signal) => resolve(signal ?? (code ? `exit code ${code}` : null)))
    browser.on('error', ({ message }) => {
      said = message
      resolve(message)
    })
  })
  browser.stderr?.on('data', (piece) => {
    said = (said + piece).slice(-4000)
    // A browser whose policy forbids debugging would keep running without ever answering.
    if (FORBIDDEN.test(said)) browser.kill()
  })

  const pipe = openBrowserPipe(...pipeEnds(browser.stdio))
  const silent = new Promise<void>((resolve) => void setTimeout(resolve, ANSWER_WAIT_MS).unref())
  const opened = Promise.all([attachToPage(pipe), pipe.send('Browser.getVersion')])
  const failed = Promise.race([ended, silent]).then(() => null)
  const answer = await Promise.race([opened, failed]).catch(() => failed)
  if (answer) {
    const [page, { userAgent }] = answer
    return { opened: { pipe, page, userAgent, ended }, said, isOver: false }
  }
  browser.kill()
  return { opened: null, said, isOver: browser.exitCode === 0 }
}

/**
 * Returns a sentence that names what this computer needs to show a window, or null if nothing is
 * missing.
 */
export function missingForWindow(headless: boolean) {
  if (!findBrowser()) return NO_BROWSER
  return headless || hasDisplay() ? null : NO_DISPLAY
}

/** Explains in one sentence why the window did not open. */
export function startFailure(said: string, dataDir: string) {
  if (FORBIDDEN.test(said)) return new ComputerError(POLICY_FORBIDS)
  if (/missing x server|cannot open display|failed to connect to wayland/i.test(said)) {
    return new ComputerError(NO_DISPLAY)
  }
  if (/no space left|processsingleton/i.test(said)) return new ComputerError(noDataFolder(dataDir))
  const reason = said.trim().split('\n').at(-1)
  return new Error(`The browser could not open the window${reason ? `: ${reason}` : '.'}`)
}

function hasDisplay() {
  return process.platform !== 'linux' || Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)
}

function pipeEnds(stdio: readonly unknown[]): [Writable, Readable] {
  const [, , , input, output] = stdio
  if (!isStream(input) || !isStream(output)) throw new Error('The browser has no debugging pipe')
  return [input, output]
}

const isStream = (end: unknown): end is Writable & Readable =>
  typeof end === 'object' && end !== null && 'pipe' in end
