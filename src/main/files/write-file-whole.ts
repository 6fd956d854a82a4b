import { randomUUID } from 'node:crypto'
import { createWriteStream } from 'node:fs'
import { rename, rm } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { pipeline } from 'node:stream/promises'

/** The file appears, or replaces an older one, when its last byte is there, and not before. */
export async function writeFileWhole(
  path: string,
  body: Iterable<Uint8Array> | AsyncIterable<Uint8Array>,
) {
  const draft = join(dirname(path), `.${randomUUID()}.part`)
  try {
    await pipeline(body, createWriteStream(draft, { flags: 'wx' }))
    await rename(draft, path)
  } catch (error) {
    await rm(draft, { force: true }).catch(() => {})
    throw error
  }
}
