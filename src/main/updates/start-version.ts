import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { log } from '../log.ts'
import { messageOf } from '../message-of.ts'
import type { InstalledVersions } from './installed-versions.ts'
import { isNewer } from './version.ts'

/** The variable that tells an updated version where the application was installed. */
export const ENV_INSTALLATION = 'PLIVAN_INSTALLATION'

/** How long a new version may take to show its page. A key store may ask for its password first. */
const FIRST_PAGE_MS = 3 * 60_000

/**
 * The exit code of a start that failed because of the computer, where any other version would fail
 * too.
 */
export const EXIT_COMPUTER = 75

const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'] as const

const programOf = (appPath: string) => join(appPath, 'dist/main/main.js')

/**
 * Runs the newest version that updates have installed. Resolves to true when it has ended, or to
 * false when there is no newer version that starts.
 */
export async function runNewerVersion(
  versions: InstalledVersions,
  installation: string,
  installed: string,
) {
  process.env[ENV_INSTALLATION] = installation
  for (;;) {
    const version = versions.newest()
    if (!version || !isNewer(version, installed)) break
    const program = programOf(versions.pathOf(version))
    const run = versions.isProven(version) ? runInThisProcess : runInTrialProcess
    if (await run(program)) return true
    log.warn('A new version did not start, going back to the one before', { version })
    try {
      versions.giveUp(version)
    } catch (error) {
      log.warn('That version could not be deleted', { error: messageOf(error) })
      break
    }
  }
  delete process.env[ENV_INSTALLATION]
  return false
}

async function runInThisProcess(program: string) {
  try {
    await import(/* @vite-ignore */ pathToFileURL(program).href)
  } catch (error) {
    log.warn('A version cannot be loaded', { error: messageOf(error) })
    return false
  }
  // From here on, the imported version decides when this process ends.
  return new Promise<never>(() => {})
}

/**
 * Runs the first start of a version in a separate process, so that this one can fall back on
 * another version.
 */
function runInTrialProcess(program: string) {
  const trial = spawn(process.execPath, [program], {
    stdio: ['inherit', 'inherit', 'inherit', 'ipc'],
  })
  let works = false
  trial.on('message', () => (works = true))
  const tooLate = setTimeout(() => works || trial.kill(), FIRST_PAGE_MS)
  const stop = () => {
    trial.kill()
    process.exit()
  }
  for (const signal of SIGNALS) process.on(signal, stop)

  return new Promise<boolean>((resolve) => {
    trial.on('exit', (code, signal) => {
      clearTimeout(tooLate)
      for (const signal of SIGNALS) process.off(signal, stop)
      // Killed by hand, or by a system short of memory. That says nothing about the version.
      const isKilled = signal === 'SIGKILL'
      const isSound = works || code === 0 || code === EXIT_COMPUTER || isKilled
      if (isSound) process.exitCode = code ?? 1
      resolve(isSound)
    })
  })
}

/** Records that a version works, because its page has been shown. */
export function reportVersionWorks(versions: InstalledVersions, version: string) {
  // Notifies the parent process first, because writing to a full disk may fail.
  process.send?.('works')
  try {
    versions.prove(version)
  } catch (error) {
    log.warn('The next start tries this version out again', { error: messageOf(error) })
  }
}

/** Starts the application again when this process exits and releases everything that it holds. */
export function restartOnExit(installation: string) {
  process.once('exit', () => {
    delete process.env[ENV_INSTALLATION]
    const options = { stdio: 'inherit', detached: true } as const
    spawn(process.execPath, [programOf(installation)], options).unref()
  })
}
