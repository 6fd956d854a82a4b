import {
  appendFileSync,
  closeSync,
  copyFileSync,
  existsSync,
  fsyncSync,
  mkdirSync,
  openSync,
  readFileSync,
  renameSync,
  rmSync,
  truncateSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'

const LONG_BYTES = 32 * 1024 * 1024

/** Thrown when the disk is full. Nothing of the change was stored, so it can be retried later. */
export class NotStored extends Error {}

/** Whether an error means that the disk is full. Uploads fail with the system's own error. */
export const isDiskFull = (error: unknown) =>
  error instanceof NotStored ||
  (error instanceof Error && 'code' in error && error.code === 'ENOSPC')

/**
 * A file that gets one line for each change, so that a change costs the same however much is
 * stored. When the process was killed during a write, the incomplete last line is removed.
 */
export function openJournal<Entry>(folder: string, addToFile = appendFileSync) {
  mkdirSync(folder, { recursive: true })
  const path = join(folder, 'service.jsonl')
  /**
   * Sizes in bytes: of the first entry, which sums up all earlier ones, and of all complete
   * entries.
   */
  let first = 0
  let size = 0

  /** A full disk may store part of a line, which the next line must not continue. */
  function removeHalfLine() {
    if (existsSync(path)) truncateSync(path, size)
  }

  return {
    read(): Entry[] {
      if (!existsSync(path)) return []
      const bytes = readFileSync(path)
      first = bytes.indexOf('\n') + 1
      size = bytes.lastIndexOf('\n') + 1
      if (size < bytes.length) removeHalfLine()
      return bytes
        .toString('utf8', 0, size)
        .split('\n')
        .filter(Boolean)
        .map((line) => JSON.parse(line))
    },
    append(entry: Entry) {
      const line = Buffer.from(`${JSON.stringify(entry)}\n`)
      try {
        addToFile(path, line)
      } catch (cause) {
        removeHalfLine()
        throw new NotStored('The disk took no more.', { cause })
      }
      size += line.length
    },
    /** Whether most entries are out of date. They take disk space and make the next start slow. */
    isLong: () => size - first > Math.max(first, LONG_BYTES),
    /** Replaces the whole file with one entry. A crash leaves the old file or the new one. */
    rewrite(entry: Entry) {
      const fresh = `${path}.new`
      const line = Buffer.from(`${JSON.stringify(entry)}\n`)
      try {
        writeFileSync(fresh, line)
        const file = openSync(fresh, 'r+')
        fsyncSync(file)
        closeSync(file)
        renameSync(fresh, path)
      } catch (cause) {
        rmSync(fresh, { force: true })
        throw new NotStored('The disk took no more.', { cause })
      }
      first = line.length
      size = line.length
    },
    /** Copies the file to a permanent one in the same folder, and returns the copy's path. */
    keepCopy(name: string) {
      const copy = join(folder, `${name}.jsonl`)
      copyFileSync(path, copy)
      return copy
    },
  }
}
