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

/**
 * A file with one line for each change, so that a change costs the same however much is stored.
 * A line that a kill cut off never happened.
 */
export function openJournal<Entry>(folder: string) {
  mkdirSync(folder, { recursive: true })
  const path = join(folder, 'service.jsonl')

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
      appendFileSync(path, `${JSON.stringify(entry)}\n`)
    },
    /** Puts a single entry in place of all before it: wholly or, after a kill, not at all. */
    rewrite(entry: Entry) {
      const fresh = `${path}.new`
      writeFileSync(fresh, `${JSON.stringify(entry)}\n`)
      const file = openSync(fresh, 'r+')
      fsyncSync(file)
      closeSync(file)
      renameSync(fresh, path)
    },
  }
}
