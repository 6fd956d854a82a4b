import { readFile } from 'node:fs/promises'
import { turnOf } from '../media/scaled/camera-turn.mjs'

const HEAD_BYTES = 30

/**
 * Reads the size of a JPG, PNG or WebP picture, in pixels. Returns an empty object for any other
 * file.
 */
export async function pictureSize(path: string) {
  const bytes = await readFile(path)
  const [across, down] = bytes.length < HEAD_BYTES ? [] : sizeIn(bytes)
  if (!across || !down) return {}
  return turnOf(bytes) % 2 === 0 ? { width: across, height: down } : { width: down, height: across }
}

function sizeIn(bytes: Buffer) {
  // PNG and the three WebP formats are identified at the same offset.
  switch (bytes.toString('latin1', 12, 16)) {
    case 'IHDR':
      return [bytes.readUInt32BE(16), bytes.readUInt32BE(20)]
    case 'VP8X':
      return [bytes.readUIntLE(24, 3) + 1, bytes.readUIntLE(27, 3) + 1]
    case 'VP8L':
      return [0, 14].map((from) => ((bytes.readUInt32LE(21) >> from) & 0x3fff) + 1)
    case 'VP8 ':
      return [26, 28].map((at) => bytes.readUInt16LE(at) & 0x3fff)
    default:
      return sizeInJpg(bytes)
  }
}

/** The size is in the frame header, after any number of metadata segments, each with its length. */
function sizeInJpg(bytes: Buffer) {
  for (let at = 2; at + 9 < bytes.length && bytes[at] === 0xff;) {
    const isPicture = [0xc0, 0xc1, 0xc2].includes(bytes.readUInt8(at + 1))
    if (isPicture) return [bytes.readUInt16BE(at + 7), bytes.readUInt16BE(at + 5)]
    at += 2 + bytes.readUInt16BE(at + 2)
  }
  return []
}
