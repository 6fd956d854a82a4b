import { mkdirSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

/**
 * Renames a file to its final name once it is complete. Otherwise a full disk could leave an
 * incomplete file that is never replaced.
 */
export function writeAtomically(path: string, bytes: string | Uint8Array) {
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(`${path}.part`, bytes)
  renameSync(`${path}.part`, path)
}
