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
 * The browser's own folder within the program's. A browser from a snap may not write into hidden
 * folders, and has it in the snap's own.
 */
export function browserFolder(dataDir: string, program = findBrowser()) {
  const folder = join(dataDir, 'window')
  const snap = /^\/snap\/bin\/(.+)/.exec(program ?? '')?.[1]
  return snap ? join(homedir(), 'snap', snap, 'common', folder) : folder
}

/**
 * Deletes the copies of what the page has loaded. Only for a browser that has ended, whose helpers and
 * whose virus scanner may be at its files for a moment longer.
 */
export const deleteCache = (folder: string) =>
  rmSync(join(folder, 'Default', 'Cache'), { recursive: true, force: true, maxRetries: 10 })

/** Makes the folder ready in which the browser keeps all of its own. */
export function prepareBrowserFolder(folder: string) {
  dropForeignLock(join(folder, 'SingletonLock'))
  writePreferences(join(folder, 'Default', 'Preferences'))
}

/**
 * A browser that could not end in order leaves its lock behind. Once the computer has another name,
 * the next one would take it for another computer's and ask whether to go on.
 */
function dropForeignLock(lock: string) {
  try {
    if (!readlinkSync(lock).startsWith(`${hostname()}-`)) rmSync(lock)
  } catch {
    // There is none.
  }
}

/** Settings that no flag can give. The browser keeps everything else of the file as it is. */
function writePreferences(file: string) {
  let kept: Record<string, Record<string, unknown>> = {}
  try {
    kept = { ...JSON.parse(readFileSync(file, 'utf8')) }
  } catch {
    // The first start, or a file the browser would discard as well.
  }
  const downloads = downloadsFolder()
  const preferences = {
    ...kept,
    // Otherwise "Save password?" covers the page after a sign-in.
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
    // The disk may be full. Then the settings of an earlier start serve as well.
    if (!existsSync(file)) throw error
  }
}
