import { mkdirSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

/** Gives a file its name once all of it is there. A full disk takes a part, which nobody would make anew. */
export function writeWhole(path: string, bytes: string | Uint8Array) {
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(`${path}.part`, bytes)
  renameSync(`${path}.part`, path)
}
