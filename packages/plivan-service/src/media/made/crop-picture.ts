/**
 * The visible part of a film's picture, in pixels from the upper left corner. Browsers ignore
 * cropping at the top and on the left.
 */
export interface Crop {
  width: number
  height: number
}

// Byte positions in the description of a video track.
const WIDTH_AT = 48
const SETTINGS_AT = 102

/** Profiles whose settings include the colour format. */
const WITH_COLOURS = [100, 110, 122, 244]

/**
 * Crops a film's picture through the decoder settings, so that the film does not have to be encoded
 * again.
 */
export function cropPicture(description: Buffer, crop: Crop) {
  const settings = description.indexOf('avcC', SETTINGS_AT, 'latin1') + 4
  const size = description.readUInt16BE(settings + 6)
  const from = settings + 8
  const cropped = cropSettings(description.subarray(from, from + size), crop)
  const changed = Buffer.concat([
    description.subarray(0, from),
    cropped,
    description.subarray(from + size),
  ])
  changed.writeUInt16BE(cropped.length, settings + 6)
  changed.writeUInt16BE(crop.width, WIDTH_AT)
  changed.writeUInt16BE(crop.height, WIDTH_AT + 2)
  const grown = cropped.length - size
  // Updates the sizes of the three boxes around the settings.
  for (const at of [0, 16, settings - 8]) {
    changed.writeUInt32BE(description.readUInt32BE(at) + grown, at)
  }
  return changed
}

function cropSettings(settings: Buffer, { width, height }: Crop) {
  const bits = bitsOf(withoutGuards(settings))
  let at = 8
  const read = (count: number) => Number.parseInt(bits.slice(at, (at += count)), 2)
  /**
   * Reads a number of variable length (Exp-Golomb code). It is preceded by as many zeros as it has
   * bits after the first one.
   */
  const readNumber = () => {
    const zeros = bits.indexOf('1', at) - at
    at += zeros
    return read(zeros + 1) - 1
  }
  const profile = read(8)
  read(16)
  readNumber()
  if (WITH_COLOURS.includes(profile)) {
    readNumber()
    readNumber()
    readNumber()
    read(1)
    if (read(1) === 1) throw new Error('The film scales its colours')
  }
  readNumber()
  // How the order of the pictures is stored: 0 numbers them, 2 uses the decoding order.
  const order = readNumber()
  if (order === 1) throw new Error('The film orders its pictures in another way')
  if (order === 0) readNumber()
  readNumber()
  read(1)
  const fullWidth = 16 * (readNumber() + 1)
  const fullHeight = 16 * (readNumber() + 1)
  if (read(1) === 0) throw new Error('The film is interlaced')
  read(1)
  const before = bits.slice(0, at)
  if (read(1) === 1) for (let side = 0; side < 4; side += 1) readNumber()
  const after = bits.slice(at, bits.lastIndexOf('1') + 1)
  // The cropping on the left, right, top and bottom, in units of two pixels.
  const sides = [0, fullWidth - width, 0, fullHeight - height]
  const written = sides.map((pixels) => numberBits(pixels / 2)).join('')
  return withGuards(bytesOf(`${before}1${written}${after}`))
}

function numberBits(value: number) {
  const bits = (value + 1).toString(2)
  return '0'.repeat(bits.length - 1) + bits
}

const bitsOf = (bytes: number[]) => bytes.map((byte) => byte.toString(2).padStart(8, '0')).join('')

const bytesOf = (bits: string) =>
  Array.from({ length: Math.ceil(bits.length / 8) }, (_, at) =>
    Number.parseInt(bits.slice(8 * at, 8 * at + 8).padEnd(8, '0'), 2),
  )

/**
 * After two zeros, a byte of 3 or less would look like a marker between pictures, so a 3 is
 * inserted before it. These functions remove and add it.
 */
const withoutGuards = (bytes: Buffer) =>
  [...bytes].filter((byte, at) => !(byte === 3 && bytes[at - 1] === 0 && bytes[at - 2] === 0))

function withGuards(bytes: number[]) {
  const guarded: number[] = []
  for (const byte of bytes) {
    if (byte <= 3 && guarded.at(-1) === 0 && guarded.at(-2) === 0) guarded.push(3)
    guarded.push(byte)
  }
  return Buffer.from(guarded)
}
