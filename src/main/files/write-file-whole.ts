import { randomUUID } from 'node:crypto'
import { createWriteStream, rmSync } from 'node:fs'
import { rename, rm } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'

/** Files on their way. The window may close, and end this process, in the middle of one. */
const drafts = new Set<string>()
process.on('exit', () => drafts.forEach((draft) => rmSync(draft, { force: true })))

/** The file appears, or replaces an older one, when its last byte is there, and not before. */
export async function writeFileWhole(
  path: string,
  body: Iterable<Uint8Array> | AsyncIterable<Uint8Array>,
) {
  const draft = join(dirname(path), `.${randomUUID()}.part`)
  drafts.add(draft)
  try {
    await pipeline(body, createWriteStream(draft, { flags: 'wx' }))
    await rename(draft, path)
  } catch (error) {
    await rm(draft, { force: true }).catch(() => {})
    throw error
  } finally {
    drafts.delete(draft)
  }
}
