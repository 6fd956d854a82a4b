const ORIENTATION = 0x0112
/**
 * The number of clockwise quarter turns for each orientation value. Cameras never write the values
 * for mirrored pictures.
 */
const TURNS = { 3: 2, 6: 1, 8: 3 }

/**
 * Returns how many quarter turns make a photo upright. Cameras only store the orientation in the
 * photo's metadata.
 */
export function turnOf(bytes) {
  if (bytes.readUInt16BE(0) !== 0xffd8) return 0
  for (let at = 2; at + 10 < bytes.length && bytes[at] === 0xff;) {
    const size = bytes.readUInt16BE(at + 2)
    const isNote = bytes[at + 1] === 0xe1 && bytes.toString('latin1', at + 4, at + 8) === 'Exif'
    if (isNote) return TURNS[orientationIn(bytes.subarray(at + 10, at + 2 + size))] ?? 0
    // The image data begins here.
    if (bytes[at + 1] === 0xda) return 0
    at += 2 + size
  }
  return 0
}

/** Reads the orientation from the photo's metadata, whose entries have twelve bytes each. */
function orientationIn(notes) {
  const isLittle = notes.toString('latin1', 0, 2) === 'II'
  const short = (at) => (isLittle ? notes.readUInt16LE(at) : notes.readUInt16BE(at))
  const list = isLittle ? notes.readUInt32LE(4) : notes.readUInt32BE(4)
  for (let note = 0; note < short(list); note += 1) {
    const at = list + 2 + 12 * note
    if (short(at) === ORIENTATION) return short(at + 8)
  }
  return 1
}
