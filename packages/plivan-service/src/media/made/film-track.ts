import { box, boxAt, boxesIn, hasBox, numbers, withNumber } from './boxes.ts'
import { type Crop, cropPicture } from './crop-picture.ts'

/** A video frame or a piece of sound, in decoding order. */
export interface Sample {
  bytes: Buffer
  duration: number
  /** The time between decoding the sample and showing it. */
  delay: number
  /** Whether the sample can be decoded without the ones before it. */
  isKey: boolean
}

export interface Track {
  kind: 'vide' | 'soun'
  /** The number of time units per second in this track. */
  scale: number
  samples: Sample[]
  /** The original track, from which all unchanged data is copied. */
  source: Buffer
}

// Byte positions of numbers within their boxes.
const SCALE_AT = 20
const TRACK_TIME_AT = 28
const TRACK_WIDTH_AT = 84
const MEDIA_TIME_AT = 24
const EDIT_TIME_AT = 16
const HANDLER_AT = 16

export function readTrack(film: Buffer, source: Buffer): Track {
  const table = boxAt(source, 'mdia/minf/stbl')
  const columns = (type: string, width: number) => readTable(boxAt(table, type), width)
  const sizes = readTable(boxAt(table, 'stsz'), 1, 16)
  const durations = columns('stts', 2).flatMap(([count = 0, duration = 0]) =>
    Array.from({ length: count }, () => duration),
  )
  const delays = hasBox(table, 'ctts')
    ? columns('ctts', 2).flatMap(([count = 0, delay = 0]) =>
        Array.from({ length: count }, () => delay),
      )
    : []
  const keys = hasBox(table, 'stss')
    ? new Set(columns('stss', 1).map(([number]) => number))
    : undefined
  const offsets = offsetsOf(columns('stco', 1), columns('stsc', 3), sizes)
  const scale = boxAt(source, 'mdia/mdhd').readUInt32BE(SCALE_AT)
  const kind = boxAt(source, 'mdia/hdlr').toString('latin1', HANDLER_AT, HANDLER_AT + 4)
  return {
    kind: kind === 'vide' ? 'vide' : 'soun',
    scale,
    source,
    samples: sizes.map(([size = 0], at) => {
      const from = offsets[at] ?? 0
      return {
        bytes: film.subarray(from, from + size),
        duration: durations[at] ?? 0,
        delay: delays[at] ?? 0,
        isKey: keys?.has(at + 1) ?? true,
      }
    }),
  }
}

/** Reads the rows of a table, which begins with the number of its rows. */
function readTable(bytes: Buffer, width: number, countAt = 12) {
  return Array.from({ length: bytes.readUInt32BE(countAt) }, (_, row) =>
    Array.from({ length: width }, (__, at) =>
      bytes.readUInt32BE(countAt + 4 * (1 + row * width + at)),
    ),
  )
}

/**
 * Samples are stored in chunks. Each entry of `runs` contains the number of a chunk, and how many
 * samples each chunk has from there on.
 */
function offsetsOf(chunks: number[][], runs: number[][], sizes: number[][]) {
  const offsets: number[] = []
  chunks.forEach(([start = 0], chunk) => {
    const [, count = 0] = runs.findLast(([first = 0]) => first <= chunk + 1) ?? []
    let at = start
    for (let taken = 0; taken < count; taken += 1) {
      const [size = 0] = sizes[offsets.length] ?? []
      offsets.push(at)
      at += size
    }
  })
  return offsets
}

interface NewTrack {
  /** The byte positions of the track's samples. */
  offsets: number[]
  /** The length of the film, in the time units of its index. */
  length: number
  /** Undefined for the whole picture. */
  crop: Crop | undefined
}

export function writeTrack(track: Track, { offsets, length, crop }: NewTrack) {
  const { samples, source } = track
  const keys = samples.flatMap(({ isKey }, at) => (isKey ? [at + 1] : []))
  const isVideo = track.kind === 'vide'
  const described = boxAt(source, 'mdia/minf/stbl/stsd')
  const duration = samples.reduce((sum, { duration }) => sum + duration, 0)
  const table = box(
    'stbl',
    isVideo && crop ? cropPicture(described, crop) : described,
    tableOf(
      'stts',
      samples.flatMap(({ duration }) => [1, duration]),
      2,
    ),
    ...(isVideo
      ? [
          tableOf(
            'ctts',
            samples.flatMap(({ delay }) => [1, delay]),
            2,
          ),
          tableOf('stss', keys, 1),
        ]
      : []),
    // Each sample has its own chunk.
    tableOf('stsc', [1, 1, 1], 3),
    box('stsz', numbers(0, 0, samples.length, ...samples.map(({ bytes }) => bytes.length))),
    tableOf('stco', offsets, 1),
  )
  const media = boxAt(source, 'mdia/minf')
  const about = boxesIn(media, 8, media.length)
    .filter(({ type }) => type !== 'stbl')
    .map(({ start, end }) => media.subarray(start, end))
  return box(
    'trak',
    trackHeader(boxAt(source, 'tkhd'), length, isVideo ? crop : undefined),
    ...(hasBox(source, 'edts')
      ? [box('edts', withNumber(boxAt(source, 'edts/elst'), EDIT_TIME_AT, length))]
      : []),
    box(
      'mdia',
      withNumber(boxAt(source, 'mdia/mdhd'), MEDIA_TIME_AT, duration),
      boxAt(source, 'mdia/hdlr'),
      box('minf', ...about, table),
    ),
  )
}

function trackHeader(header: Buffer, length: number, crop: Crop | undefined) {
  const timed = withNumber(header, TRACK_TIME_AT, length)
  if (!crop) return timed
  // Sizes are stored as fixed-point numbers with 16 fractional bits.
  const wide = withNumber(timed, TRACK_WIDTH_AT, crop.width * 2 ** 16)
  return withNumber(wide, TRACK_WIDTH_AT + 4, crop.height * 2 ** 16)
}

const tableOf = (type: string, values: number[], width: number) =>
  box(type, numbers(0, values.length / width, ...values))
