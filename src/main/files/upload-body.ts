import { randomUUID } from 'node:crypto'
import { isHeaderValue } from '../server/server-fetch.ts'
import { piecesOf, type FileSource } from './file-source.ts'

/**
 * The form that carries one file. It is written piece by piece, because the client's own form data
 * would first gather the whole file in memory.
 */
export function uploadBody(file: FileSource, name: unknown, mime: unknown) {
  const boundary = `zorvel-${randomUUID()}`
  const head = Buffer.from(
    `--${boundary}\r\n` +
      `content-disposition: form-data; name="file"; filename="${escapeName(fileName(name))}"\r\n` +
      `content-type: ${isHeaderValue(mime) ? mime : 'application/octet-stream'}\r\n\r\n`,
  )
  const tail = Buffer.from(`\r\n--${boundary}--\r\n`)
  const size = file instanceof Uint8Array ? file.byteLength : file.size
  async function* pieces() {
    yield head
    yield* piecesOf(file)
    yield tail
  }
  return {
    headers: {
      'content-type': `multipart/form-data; boundary=${boundary}`,
      // Lets the server tell an interrupted upload from a short file.
      'content-length': String(head.length + size + tail.length),
    },
    body: pieces(),
  }
}

/** The name without its folders. `normalize` joins accented letters, which macOS splits. */
function fileName(name: unknown) {
  const last = typeof name === 'string' ? name.normalize().trim().split(/[\\/]/).at(-1) : ''
  return last || 'upload'
}

/** Escapes names the way browsers do in forms. */
const escapeName = (name: string) =>
  name.replaceAll('"', '%22').replaceAll('\r', '%0D').replaceAll('\n', '%0A')
