import { refuse } from './refuse.ts'

/** Far more than any record needs. File uploads are handled elsewhere. */
const JSON_MAX_BYTES = 1024 * 1024

/** Reads a request's JSON body. Returns undefined if there is no body. */
export async function readJson({ body }: Request): Promise<unknown> {
  const pieces: Uint8Array[] = []
  let size = 0
  for await (const piece of body ?? []) {
    size += piece.length
    if (size > JSON_MAX_BYTES) refuse('PAYLOAD_TOO_LARGE', 'This is too much at once.')
    pieces.push(piece)
  }
  if (size === 0) return undefined
  try {
    return JSON.parse(Buffer.concat(pieces).toString())
  } catch {
    return refuse('VALIDATION', 'The request could not be read.')
  }
}
