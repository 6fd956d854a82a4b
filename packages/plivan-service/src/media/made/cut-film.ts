import { box, boxAt, boxesIn, withNumber } from './boxes.ts'
import type { Crop } from './crop-picture.ts'
import { readTrack, type Sample, type Track, writeTrack } from './film-track.ts'

interface Cut {
  seconds: number
  /** The index of the shot to begin with. */
  from: number
  /** Undefined for the whole picture. */
  crop: Crop | undefined
}

const MOVIE_SCALE_AT = 20
const MOVIE_TIME_AT = 24

/**
 * Creates a film from the shots of another one. Shots repeat until the film is long enough. The
 * last shot, with the product and its price, always comes last.
 */
export function cutFilm(film: Buffer, { seconds, from, crop }: Cut) {
  const [about, index] = ['ftyp', 'moov'].map((type) => partOf(film, type))
  if (!about || !index) throw new Error('This is not a film')
  const tracks = boxesIn(index, 8, index.length)
    .filter(({ type }) => type === 'trak')
    .map(({ start, end }) => readTrack(film, index.subarray(start, end)))
    .map((track) => ({ ...track, samples: samplesFor(track, seconds, from) }))

  const header = boxAt(index, 'mvhd')
  const length = seconds * header.readUInt32BE(MOVIE_SCALE_AT)
  const inOrder = interleaved(tracks)
  const write = (begin: number) => {
    const offsets = new Map<Sample, number>()
    let at = begin
    for (const sample of inOrder) {
      offsets.set(sample, at)
      at += sample.bytes.length
    }
    const written = tracks.map((track) =>
      writeTrack(track, {
        offsets: track.samples.map((sample) => offsets.get(sample) ?? 0),
        length,
        crop,
      }),
    )
    return box('moov', withNumber(header, MOVIE_TIME_AT, length), ...written)
  }
  // The index precedes the media data. Its size does not depend on the positions in it, so it is
  // written once just to measure it.
  const begin = about.length + write(0).length + 8
  return Buffer.concat([about, write(begin), box('mdat', ...inOrder.map(({ bytes }) => bytes))])
}

function partOf(film: Buffer, type: string) {
  const found = boxesIn(film, 0, film.length).find((part) => part.type === type)
  return found && film.subarray(found.start, found.end)
}

/** Interleaves pictures and sound in the order in which the player needs them. */
function interleaved(tracks: Track[]) {
  const timed = tracks.flatMap(({ samples, scale }) => {
    let at = 0
    return samples.map((sample) => {
      const time = at / scale
      at += sample.duration
      return { sample, time }
    })
  })
  return timed.sort((a, b) => a.time - b.time).map(({ sample }) => sample)
}

const samplesFor = (track: Track, seconds: number, from: number) =>
  track.kind === 'vide' ? picturesFor(track, seconds, from) : soundFor(track, seconds)

function picturesFor({ samples, scale }: Track, seconds: number, from: number) {
  const shots = shotsOf(samples)
  const end = shots.at(-1) ?? []
  const before = shots.slice(0, -1)
  const [first] = samples
  if (!first) return samples
  const wanted = Math.round((seconds * scale) / first.duration)
  const chosen: Sample[] = []
  const room = () => wanted - chosen.length - end.flat().length
  for (let at = from; before.length > 0; at += 1) {
    const shot = before[at % before.length] ?? []
    const fitting = shot.flat().length <= room() ? shot : shot.slice(0, 1)
    if (fitting.flat().length > room()) break
    chosen.push(...fitting.flat())
  }
  const all = [...chosen, ...end.flat()].map((sample) => ({ ...sample }))
  // Extends the last picture until the film has exactly the requested length.
  const last = all.at(-1)
  if (last) last.duration += (wanted - all.length) * first.duration
  return all
}

/**
 * Returns the film's shots, each as groups of pictures that can be decoded independently. Groups
 * have a fixed length, so a shorter one marks the end of a shot.
 */
function shotsOf(samples: Sample[]) {
  const groups: Sample[][] = []
  for (const sample of samples) {
    if (sample.isKey) groups.push([])
    groups.at(-1)?.push(sample)
  }
  const full = Math.max(...groups.map((group) => group.length))
  const shots: Sample[][][] = [[]]
  for (const group of groups) {
    shots.at(-1)?.push(group)
    if (group.length < full) shots.push([])
  }
  return shots.filter((shot) => shot.length > 0)
}

/** Repeats the music if necessary, but always ends with its original ending. */
function soundFor({ samples, scale }: Track, seconds: number) {
  // The usual length of a sample. Only the first and the last may be shorter.
  const duration = Math.max(...samples.map((sample) => sample.duration))
  const wanted = Math.ceil((seconds * scale) / duration)
  const end = samples.slice(-Math.floor(samples.length / 3))
  const before = samples.slice(0, -end.length)
  const start = Array.from({ length: wanted - end.length }, (_, at) => before[at % before.length])
  return [...start, ...end].flatMap((sample) => (sample ? [{ ...sample, duration }] : []))
}
