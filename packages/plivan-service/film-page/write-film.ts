import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { sourceTimeAt } from '@plivan/ui/overlays/painting.ts'
import {
  BufferTarget,
  CanvasSource,
  canEncodeVideo,
  EncodedAudioPacketSource,
  Mp4OutputFormat,
  Output,
  Quality,
} from 'mediabunny'
import { FilmProblem } from '../src/films/film-problem.ts'
import { copySound } from './copy-sound.ts'
import type { FilmStage } from './film-stage.ts'
import { posterOf } from './poster.ts'
import type { Source } from './source.ts'

const BITS_A_PIXEL = 0.22
const KEY_FRAME_SECONDS = 2
const CANNOT_WRITE =
  'The browser of this computer cannot write videos. Install another one and try again.'

/** Draws the kept parts of a source, frame by frame, and writes them into a file. */
export async function writeFilm(
  { canvas, draw }: FilmStage,
  source: Source,
  clips: readonly LibraryTextClip[],
  { duration, posterAt = duration / 2 }: { duration: number; posterAt?: number },
  onSecond: () => void,
) {
  const { frameRate, sound } = source
  const { width, height } = canvas
  if (!(await canEncodeVideo('avc', { width, height }))) throw new FilmProblem(CANNOT_WRITE)

  const target = new BufferTarget()
  const output = new Output({ format: new Mp4OutputFormat({ fastStart: 'in-memory' }), target })
  const pictures = new CanvasSource(canvas, {
    codec: 'avc',
    quality: new Quality({ bitrate: Math.round(width * height * frameRate * BITS_A_PIXEL) }),
    keyFrameInterval: KEY_FRAME_SECONDS,
  })
  output.addVideoTrack(pictures)
  const codec = await sound?.getCodec()
  const soundTarget = codec && new EncodedAudioPacketSource(codec)
  if (soundTarget) output.addAudioTrack(soundTarget)
  await output.start()
  if (sound && soundTarget) await copySound(sound, soundTarget, source.soundClips ?? clips)

  const seconds = Array.from(
    { length: Math.max(1, Math.round(duration * frameRate)) },
    (_, frame) => frame / frameRate,
  )
  const posterFrame = Math.min(seconds.length - 1, Math.floor(posterAt * frameRate))
  let poster: Blob | null = null
  let frame = 0
  for await (const drawFrame of source.frames(seconds.map((at) => sourceTimeAt(clips, at)))) {
    const at = frame / frameRate
    await draw(drawFrame, at)
    await pictures.add(at, 1 / frameRate)
    if (frame === posterFrame) poster = await posterOf(canvas)
    frame += 1
    if (frame % Math.round(frameRate) === 0) onSecond()
  }
  await output.finalize()
  const file = new Blob([target.buffer ?? ''], { type: 'video/mp4' })
  return { file, poster, width, height, seconds: frame / frameRate }
}
