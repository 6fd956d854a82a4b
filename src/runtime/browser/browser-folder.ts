import {
  existsSync,
  mkdirSync,
  readFileSync,
  readlinkSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { homedir, hostname } from 'node:os'
import { dirname, join } from 'node:path'
import { downloadsFolder } from '../downloads-folder.ts'
import { findBrowser } from './find-browser.mjs'

/**
 * The browser's folder within the application's data folder. A browser from a snap may not write to
 * hidden folders, so its folder lies within the snap's own.
 */
export function browserFolder(dataDir: string, program = findBrowser()) {
  const folder = join(dataDir, 'window')
  const snap = /^\/snap\/bin\/(.+)/.exec(program ?? '')?.[1]
  return snap ? join(homedir(), 'snap', snap, 'common', folder) : folder
}

/**
 * Deletes the browser's cache. Call it only after the browser has ended. Helper processes or a
 * virus scanner may still use the files for a moment, so it tries several times.
 */
export const deleteCache = (folder: string) =>
  rmSync(join(folder, 'Default', 'Cache'), { recursive: true, force: true, maxRetries: 10 })

/** Prepares the folder in which the browser keeps all its data. */
export function prepareBrowserFolder(folder: string) {
  dropForeignLock(join(folder, 'SingletonLock'))
  writePreferences(join(folder, 'Default', 'Preferences'))
}

/**
 * A browser that did not end normally leaves its lock behind. If the computer has been renamed
 * since, the next browser would believe that another computer uses the folder, and ask whether to
 * continue.
 */
function dropForeignLock(lock: string) {
  try {
    if (!readlinkSync(lock).startsWith(`${hostname()}-`)) rmSync(lock)
  } catch {
    // There is no lock.
  }
}

/** Settings for which there is no flag. Everything else in the file stays as it is. */
function writePreferences(file: string) {
  let kept: Record<string, Record<string, unknown>> = {}
  try {
    kept = { ...JSON.parse(readFileSync(file, 'utf8')) }
  } catch {
    // The first start, or a damaged file, which the browser would discard too.
  }
  const downloads = downloadsFolder()
  const preferences = {
    ...kept,
    // Keeps "Save password?" from covering the page after a sign-in.
    credentials_enable_service: false,
    profile: { ...kept.profile, password_manager_enabled: false },
    translate: { ...kept.translate, enabled: false },
    download: { ...kept.download, prompt_for_download: true, default_directory: downloads },
    savefile: { ...kept.savefile, default_directory: downloads },
  }
  mkdirSync(dirname(file), { recursive: true })
  const draft = `${file}.new`
  try {
    writeFileSync(draft, JSON.stringify(preferences))
    renameSync(draft, file)
  } catch (error) {
    rmSync(draft, { force: true })
    // The disk may be full. The settings of an earlier start are good enough.
    if (!existsSync(file)) throw error
  }
}
