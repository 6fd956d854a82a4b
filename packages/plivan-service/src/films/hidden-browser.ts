import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, mkdtempSync, readdirSync, readlinkSync, rmSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { constants, setPriority, tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { findBrowser, programBehind } from '../../../../src/runtime/browser/find-browser.mjs'
import { machineFlags } from '../../../../src/runtime/browser/machine-flags.mjs'
import { FilmProblem } from './film-problem.ts'

const NO_BROWSER =
  'Text is drawn with a browser, and this computer has none that can do it. Install Chromium, Google Chrome, Microsoft Edge or Brave, then try again.'

/**
 * Delays the first browser, so that it does not slow down the application, which starts together
 * with this service.
 */
const STARTS_AFTER_S = 8

/** Opens a page in a headless browser. Settles when the browser exits. The signal terminates it. */
export type OpenHidden = (address: string, signal: AbortSignal) => Promise<void>

/** Returns a function that opens browsers with their data in the given folder. */
export const hiddenBrowsers =
  (folder: string): OpenHidden =>
  async (address, signal) => {
    const program = findBrowser()
    if (!program) throw new FilmProblem(NO_BROWSER)
    await wait(Math.max(0, 1000 * (STARTS_AFTER_S - process.uptime())), null, { signal })

    // A killed service leaves its browser's folder behind.
    await removeAll(folder)
    mkdirSync(folder, { recursive: true })
    const browser = spawn(
      programBehind(program),
      [...flagsFor(mkdtempSync(join(folder, 'films-'))), address],
      // The debugging pipe is opened only because it makes the browser exit together with this
      // process.
      { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'] },
    )
    const end = () => void browser.kill()
    signal.addEventListener('abort', end)
    if (browser.pid) lowerPriority(browser.pid)
    try {
      await once(browser, 'exit')
    } finally {
      signal.removeEventListener('abort', end)
      await removeAll(folder)
    }
  }

/** The browser's child processes may still write files for a moment after it has exited. */
const REMOVAL = { tries: 10, restMs: 200 }

/** Removes the browsers' data folders and the temporary folders of their sockets. */
async function removeAll(folder: string, tries = REMOVAL.tries): Promise<void> {
  for (const name of existsSync(folder) ? readdirSync(folder) : []) {
    try {
      const elsewhere = dirname(readlinkSync(join(folder, name, 'SingletonSocket')))
      if (dirname(elsewhere) === tmpdir()) rmSync(elsewhere, { recursive: true, force: true })
    } catch {
      // This folder has no socket, for example on Windows.
    }
  }
  try {
    await rm(folder, { recursive: true, force: true })
  } catch (error) {
    if (tries === 1) throw error
    await wait(REMOVAL.restMs)
    await removeAll(folder, tries - 1)
  }
}

/** Lowers the priority of a process, where the system allows that. */
function lowerPriority(pid: number) {
  try {
    setPriority(pid, constants.priority.PRIORITY_BELOW_NORMAL)
  } catch {
    // Without this permission, the film is drawn at normal priority.
  }
}

const flagsFor = (folder: string) => [
  '--headless=new',
  '--disable-gpu',
  // Lets the page free memory while it draws.
  '--js-flags=--expose-gc',
  '--remote-debugging-pipe',
  `--user-data-dir=${folder}`,
  '--password-store=basic',
  '--use-mock-keychain',
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  ...machineFlags(),
]
