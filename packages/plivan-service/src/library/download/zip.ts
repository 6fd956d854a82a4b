import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { crc32 } from 'node:zlib'

interface PackedFile {
  /** The path within the archive. */
  name: string
  /** The path of the file on disk. */
  path: string
}

const LOCAL_HEADER = 0x04034b50
const DIRECTORY_ENTRY = 0x02014b50
const DIRECTORY_END = 0x06054b50
/** Marks file names as UTF-8. */
const FLAGS = 0x0800
const ZIP_VERSION = 20
/** 1 January 1980, the earliest date that the format supports. */
const FIRST_DAY = 0x21

/** The largest archive size that the plain format supports. */
export const ZIP_MAX_BYTES = 0xffffffff

/** Streams an archive. Films and pictures are already compressed, so they are only stored. */
export async function* zip(files: PackedFile[]): AsyncGenerator<Buffer> {
  const directory: Buffer[] = []
  let offset = 0
  for (const { name, path } of files) {
    const { size } = await stat(path)
    const about = aboutFile(await checksumOf(path), size, Buffer.byteLength(name))
    const head = Buffer.concat([words(LOCAL_HEADER), about, Buffer.from(name)])
    yield head
    for await (const piece of createReadStream(path)) yield piece
    directory.push(
      Buffer.concat([
        words(DIRECTORY_ENTRY),
        shorts(ZIP_VERSION),
        about,
        // These fields say that there is no comment, only one disk and no attributes.
        Buffer.alloc(10),
        words(offset),
        Buffer.from(name),
      ]),
    )
    offset += head.length + size
  }
  const entries = Buffer.concat(directory)
  const count = files.length
  yield entries
  yield Buffer.concat([
    words(DIRECTORY_END),
    shorts(0, 0, count, count),
    words(entries.length, offset),
    shorts(0),
  ])
}

/** Returns the fields that a file's own header and its directory entry have in common. */
const aboutFile = (checksum: number, size: number, nameLength: number) =>
  Buffer.concat([
    shorts(ZIP_VERSION, FLAGS, 0, 0, FIRST_DAY),
    words(checksum, size, size),
    shorts(nameLength, 0),
  ])

function shorts(...values: number[]) {
  const bytes = Buffer.alloc(2 * values.length)
  for (const [at, value] of values.entries()) bytes.writeUInt16LE(value, 2 * at)
  return bytes
}

function words(...values: number[]) {
  const bytes = Buffer.alloc(4 * values.length)
  for (const [at, value] of values.entries()) bytes.writeUInt32LE(value, 4 * at)
  return bytes
}

async function checksumOf(path: string) {
  let checksum = 0
  for await (const piece of createReadStream(path)) checksum = crc32(piece, checksum)
  return checksum
}
