import { randomUUID } from 'node:crypto'
import { appendFileSync, createWriteStream, readFileSync, rmSync } from 'node:fs'
import { rename, rm } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'

const DRAFT = /^\.[\da-f-]{36}\.part$/

/** Unfinished files, which are deleted if this process exits during a write. */
const drafts = new Set<string>()
/** The file that lists the drafts for the next run, in case this one is killed. */
let list: string | null = null

process.on('exit', () => {
  for (const path of [...drafts, list]) if (path !== null) rmSync(path, { force: true })
})

/** Deletes the drafts of a run that was killed, and lists this run's drafts for the next one. */
export function deleteUnfinishedFiles(listFile: string) {
  list = listFile
  for (const path of linesOf(listFile)) {
    // Deletes only drafts, even if the list names other files.
    if (DRAFT.test(basename(path))) rmSync(path, { force: true })
  }
  rmSync(listFile, { force: true })
}

function linesOf(file: string) {
  try {
    return readFileSync(file, 'utf8').split('\n')
  } catch {
    // There is no list: the last run ended normally.
    return []
  }
}

function note(draft: string) {
  try {
    if (list !== null) appendFileSync(list, `${draft}\n`)
  } catch {
    // The file is written even if the list cannot be: they may be on different disks.
  }
}

/** Writes a file that appears, or replaces an older one, only once it is complete. */
export async function writeFileAtomically(
  path: string,
  body: Iterable<Uint8Array> | AsyncIterable<Uint8Array>,
) {
  const draft = join(dirname(path), `.${randomUUID()}.part`)
  drafts.add(draft)
  try {
    note(draft)
    await pipeline(body, createWriteStream(draft, { flags: 'wx' }))
    await rename(draft, path)
  } catch (error) {
    await rm(draft, { force: true }).catch(() => {})
    throw error
  } finally {
    drafts.delete(draft)
  }
}
