import { type FileHandle, open } from 'node:fs/promises'

/**
 * Reads the length of an MP4 or MOV film, in milliseconds. Such a file consists of boxes, each of
 * which begins with its length and a name of four letters. Returns null for any other file.
 */
export async function filmLength(path: string) {
  const file = await open(path)
  try {
    const { size } = await file.stat()
    const movie = await findBox(file, 'moov', 0, size)
    const header = movie && (await findBox(file, 'mvhd', movie.start, movie.end))
    return header ? lengthIn(await read(file, header.start, 32)) : null
  } finally {
    await file.close()
  }
}

async function findBox(file: FileHandle, name: string, from: number, end: number) {
  for (let at = from; at + 8 <= end;) {
    const head = await read(file, at, 16)
    const short = head.readUInt32BE(0)
    // 1 means that the length follows in eight bytes, 0 that the box is the last one.
    const length = short === 1 ? Number(head.readBigUInt64BE(8)) : short || end - at
    if (length < 8) return null
    if (head.toString('latin1', 4, 8) === name) {
      return { start: at + (short === 1 ? 16 : 8), end: at + length }
    }
    at += length
  }
  return null
}

/** The first byte says whether the times have four bytes or eight. */
function lengthIn(header: Buffer) {
  const isLong = header.readUInt8(0) === 1
  const scale = header.readUInt32BE(isLong ? 20 : 12)
  const length = isLong ? Number(header.readBigUInt64BE(24)) : header.readUInt32BE(16)
  return scale > 0 && length > 0 ? Math.round((1000 * length) / scale) : null
}

/** Always returns `length` bytes, padded with zeros after the end of the file. */
async function read(file: FileHandle, at: number, length: number) {
  const { buffer } = await file.read(Buffer.alloc(length), 0, length, at)
  return buffer
}
