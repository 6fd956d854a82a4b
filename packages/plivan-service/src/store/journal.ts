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
 * A file with one line for each change, so that a change costs the same however much is stored.
 * A line that a kill cut off never happened.
 */
export function openJournal<Entry>(folder: string) {
  mkdirSync(folder, { recursive: true })
  const path = join(folder, 'service.jsonl')
  /** Bytes of the entry that stands for all before it, and of what was added since. */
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
    /** Most of it is out of date, and only costs disk and the next start. */
    isLong: () => added > Math.max(first, LONG_BYTES),
    /** Puts a single entry in place of all before it: wholly or, after a kill, not at all. */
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
