import { randomUUID } from 'node:crypto'
import { appendFileSync, createWriteStream, readFileSync, rmSync } from 'node:fs'
import { rename, rm } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'

const DRAFT = /^\.[\da-f-]{36}\.part$/

/** Files on their way. The window may close, and end this process, in the middle of one. */
const drafts = new Set<string>()
/** Names them for the next run, should this one be killed. */
let list: string | null = null

process.on('exit', () => {
  for (const path of [...drafts, list]) if (path !== null) rmSync(path, { force: true })
})

/** Deletes what a run that was killed has left behind, and notes this run's drafts for the next. */
export function cleanUpDrafts(listFile: string) {
  list = listFile
  for (const path of linesOf(listFile)) {
    // Nothing else is deleted, whatever the list says.
    if (DRAFT.test(basename(path))) rmSync(path, { force: true })
  }
  rmSync(listFile, { force: true })
}

function linesOf(file: string) {
  try {
    return readFileSync(file, 'utf8').split('\n')
  } catch {
    // The last run ended in order.
    return []
  }
}

function note(draft: string) {
  try {
    if (list !== null) appendFileSync(list, `${draft}\n`)
  } catch {
    // The file matters more, and may stand on another disk than the list.
  }
}

/** The file appears, or replaces an older one, when its last byte is there, and not before. */
export async function writeFileWhole(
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
