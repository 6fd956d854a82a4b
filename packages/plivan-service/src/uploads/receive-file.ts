import { createWriteStream } from 'node:fs'
import { mkdir, rm } from 'node:fs/promises'
import { dirname } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { refuse } from '../http/refuse.ts'

const HEAD_END = '\r\n\r\n'
const HEAD_MAX_BYTES = 16 * 1024
const FILE_MAX_BYTES = 512 * 1024 * 1024

/**
 * Writes the file of a form to disk while it arrives, because the platform's `formData` would first
 * hold a long video in memory. Returns null if the form does not begin with a file.
 */
export async function receiveFile(
  { headers, body }: Request,
  /** Chooses the path for a file of this media type. */
  pathFor: (mime: string) => string,
) {
  const boundary = /boundary="?([^";]+)/.exec(headers.get('content-type') ?? '')?.[1]
  if (!boundary || !body) return null
  const pieces = body[Symbol.asyncIterator]()

  async function readOn(held: Buffer) {
    const { done, value } = await pieces.next()
    if (done) return refuse('VALIDATION', 'The file did not arrive whole. Send it again.')
    return Buffer.concat([held, value])
  }

  let form = await readOn(Buffer.alloc(0))
  while (!form.includes(HEAD_END)) {
    if (form.length > HEAD_MAX_BYTES) return null
    form = await readOn(form)
  }
  const headEnd = form.indexOf(HEAD_END)
  const head = form.subarray(0, headEnd).toString()
  const written = / name="file"; filename="([^"]*)"/.exec(head)?.[1]
  if (written === undefined) return null
  const name = readName(written)
  const mime = /content-type: *([^;\s]+)/i.exec(head)?.[1] ?? ''
  const path = pathFor(mime)

  let size = 0
  async function* content(end: string) {
    let held = form.subarray(headEnd + HEAD_END.length)
    for (let at = held.indexOf(end); ; at = held.indexOf(end)) {
      // The last bytes may be the beginning of the boundary.
      const sure = at < 0 ? Math.max(held.length - end.length, 0) : at
      size += sure
      if (size > FILE_MAX_BYTES) refuse('PAYLOAD_TOO_LARGE', `${name} is too large.`)
      yield held.subarray(0, sure)
      if (at >= 0) return
      held = await readOn(held.subarray(sure))
    }
  }
  await mkdir(dirname(path), { recursive: true })
  try {
    await pipeline(content(`\r\n--${boundary}`), createWriteStream(path))
    if (size === 0) refuse('VALIDATION', `${name} is empty.`)
  } catch (error) {
    await rm(path, { force: true })
    throw error
  }
  return { name, mime, size }
}

/** Undoes the encoding that browsers use for file names in forms. */
const readName = (name: string) =>
  name.replaceAll('%22', '"').replaceAll('%0D', '\r').replaceAll('%0A', '\n')
