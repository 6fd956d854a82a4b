import {
  appendFileSync,
  closeSync,
  existsSync,
  fsyncSync,
  mkdirSync,
  openSync,
  readFileSync,
  renameSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'

const LONG_BYTES = 32 * 1024 * 1024

/**
 * A file that gets one line for each change, so that a change costs the same however much is
 * stored. When the process was killed during a write, the incomplete last line is ignored.
 */
export function openJournal<Entry>(folder: string) {
  mkdirSync(folder, { recursive: true })
  const path = join(folder, 'service.jsonl')
  /** The size of the first entry, which sums up all earlier ones, and of the entries after it. */
  let first = 0
  let added = 0

  return {
    read(): Entry[] {
      if (!existsSync(path)) return []
      const text = readFileSync(path, 'utf8')
      const whole = text.slice(0, text.lastIndexOf('\n') + 1)
      return whole
        .split('\n')
        .filter(Boolean)
        .map((line) => JSON.parse(line))
    },
    append(entry: Entry) {
      const line = Buffer.from(`${JSON.stringify(entry)}\n`)
      appendFileSync(path, line)
      added += line.length
    },
    /** Whether most entries are out of date. They take disk space and make the next start slow. */
    isLong: () => added > Math.max(first, LONG_BYTES),
    /** Replaces the whole file with one entry. A kill leaves either the old file or the new one. */
    rewrite(entry: Entry) {
      const fresh = `${path}.new`
      const line = Buffer.from(`${JSON.stringify(entry)}\n`)
      writeFileSync(fresh, line)
      const file = openSync(fresh, 'r+')
      fsyncSync(file)
      closeSync(file)
      renameSync(fresh, path)
      first = line.length
      added = 0
    },
  }
}
