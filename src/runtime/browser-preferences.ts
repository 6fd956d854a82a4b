import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { downloadsFolder } from './downloads-folder.ts'

/** Settings that no flag can give. The browser keeps everything else of the file as it is. */
export function writePreferences(file: string) {
  let kept: Record<string, Record<string, unknown>> = {}
  try {
    kept = JSON.parse(readFileSync(file, 'utf8'))
  } catch {
    // The first start, or a file the browser would discard as well.
  }
  const downloads = downloadsFolder()
  const preferences = {
    ...kept,
    // Else "Save password?" covers the page after a sign-in.
    credentials_enable_service: false,
    profile: { ...kept.profile, password_manager_enabled: false },
    download: { ...kept.download, prompt_for_download: true, default_directory: downloads },
    savefile: { ...kept.savefile, default_directory: downloads },
  }
  mkdirSync(dirname(file), { recursive: true })
  writeFileSync(file, JSON.stringify(preferences))
}
