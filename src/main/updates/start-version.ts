import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { log } from '../log.ts'
import { messageOf } from '../message-of.ts'
import type { InstalledVersions } from './installed-versions.ts'
import { isNewer } from './version.ts'

/** Tells a version that came by an update where the application was installed. */
export const ENV_INSTALLATION = 'PLIVAN_INSTALLATION'

/** Long enough for a key store that asks for its password before the page can come. */
const FIRST_PAGE_MS = 3 * 60_000

/** The exit code of a start that failed for the computer's sake, as with every other version. */
export const EXIT_COMPUTER = 75

const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'] as const

const programOf = (appPath: string) => join(appPath, 'dist/main/main.js')

/**
 * Runs the newest version that updates have brought. Settles when it has ended, with false when
 * none is newer than the installed one and starts.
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
    const run = versions.isProven(version) ? runHere : tryOut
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

async function runHere(program: string) {
  try {
    await import(/* @vite-ignore */ pathToFileURL(program).href)
  } catch (error) {
    log.warn('A version cannot be loaded', { error: messageOf(error) })
    return false
  }
  // From here on it ends this process.
  return new Promise<never>(() => {})
}

/** The first start of a version happens in a process of its own, so that this one can go back. */
function tryOut(program: string) {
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
      // Somebody, or a system short of memory, has ended it. That says nothing about the version.
      const isKilled = signal === 'SIGKILL'
      const isSound = works || code === 0 || code === EXIT_COMPUTER || isKilled
      if (isSound) process.exitCode = code ?? 1
      resolve(isSound)
    })
  })
}

/** The page of a version has come, so the version works. */
export function reportWorking(versions: InstalledVersions, version: string) {
  // Whoever tries it out must not depend on the disk, which may be full.
  process.send?.('works')
  try {
    versions.prove(version)
  } catch (error) {
    log.warn('The next start tries this version out again', { error: messageOf(error) })
  }
}

/** Starts the application again once this process has ended, and with it what it holds. */
export function restartOnExit(installation: string) {
  process.once('exit', () => {
    delete process.env[ENV_INSTALLATION]
    const options = { stdio: 'inherit', detached: true } as const
    spawn(process.execPath, [programOf(installation)], options).unref()
  })
}
