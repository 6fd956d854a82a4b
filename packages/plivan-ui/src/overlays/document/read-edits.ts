import type {
  LibraryTextCaptionLine,
  LibraryTextCaptions,
  LibraryTextClip,
  LibraryTextCrop,
} from '@plivan/contract/records/library-text.ts'
import { clipsDuration } from '../../kit/player/clips.ts'
import { CH, CW } from '../entry/canvas.ts'
import {
  CAPTION_STYLES,
  CROP_RATIOS,
  DESIGN_CAPTION_FS_MAX,
  DESIGN_CAPTION_FS_MIN,
  DESIGN_CAPTION_LINE_MAX,
  DESIGN_CAPTION_LINES_MAX,
  DESIGN_CLIP_MIN,
  DESIGN_CLIPS_MAX,
  DESIGN_CROP_MIN,
  DESIGN_DURATION_MAX,
  TIME_TOLERANCE,
} from '../entry/design-limits.ts'
import { readSpan } from './read-span.ts'
import { colourOf, idOf, isRecord, lengthOf, numberIn, refuse, shown } from './read-values.ts'

/** Reads the edits to the video itself. `sourceDuration` is null if the source's length is unknown. */
export function editsOf(raw: unknown, sourceDuration: number | null) {
  if (!isRecord(raw)) {
    return refuse('The edits must be an object: the parts kept, the captions and the crop.')
  }
  const clips = clipsOf(raw.clips, sourceDuration)
  const caps = captionsOf(raw.caps, clipsDuration(clips))
  return { clips, caps, crop: cropOf(raw.crop) }
}

function clipsOf(raw: unknown, sourceDuration: number | null) {
  if (!Array.isArray(raw)) return refuse('The parts of the video must be a list.')
  if (!raw.length) return refuse('Keep at least one part of the video.')
  if (raw.length > DESIGN_CLIPS_MAX) {
    return refuse(
      `A video is cut into at most ${DESIGN_CLIPS_MAX} parts; this one has ${raw.length}.`,
    )
  }
  const ids = new Set<string>()
  const limit = sourceDuration ?? DESIGN_DURATION_MAX
  return raw.map((clip, index) => clipOf(clip, `Part ${index + 1}`, limit, ids))
}

function clipOf(raw: unknown, where: string, limit: number, ids: Set<string>): LibraryTextClip {
  if (!isRecord(raw)) return refuse(`${where} is not a part of the video.`)
  const id = idOf(raw.id, where, ids)
  const start = numberIn(raw.in, 0, DESIGN_DURATION_MAX, 'the start', where)
  if (typeof raw.out !== 'number' || !Number.isFinite(raw.out)) {
    return refuse(`${where}: the end must be a number.`)
  }
  if (start >= limit) {
    return refuse(
      `${where}: it starts at ${shown(start)} s, after the video ends at ${shown(limit)} s.`,
    )
  }
  const out = Math.min(raw.out, limit)
  const length = out - start
  return length >= DESIGN_CLIP_MIN - TIME_TOLERANCE
    ? { id, in: start, out }
    : refuse(`${where}: it is ${shown(length)} s long; a part keeps at least ${DESIGN_CLIP_MIN} s.`)
}

function captionsOf(raw: unknown, duration: number): LibraryTextCaptions | null {
  const where = 'The captions'
  if (raw == null) return null
  if (!isRecord(raw)) {
    return refuse(`${where} must be an object: a style, two colours, a size, a top and lines.`)
  }
  const style = CAPTION_STYLES.find((known) => known === raw.style)
  if (!style) return refuse(`${where}: the style must be one of ${CAPTION_STYLES.join(', ')}.`)
  const look = {
    style,
    k1: colourOf(raw.k1, "the spoken word's colour", where),
    k2: colourOf(raw.k2, "the text's colour", where),
    fs: numberIn(raw.fs, DESIGN_CAPTION_FS_MIN, DESIGN_CAPTION_FS_MAX, 'the letter size', where),
    y: numberIn(raw.y, 0, CH, 'the top', where),
  }
  if (!Array.isArray(raw.lines)) return refuse(`${where} must have a list of lines.`)
  if (raw.lines.length > DESIGN_CAPTION_LINES_MAX) {
    return refuse(
      `A video takes at most ${DESIGN_CAPTION_LINES_MAX} caption lines; this one has ${raw.lines.length}.`,
    )
  }
  const ids = new Set<string>()
  const lines = raw.lines.map((line, index) =>
    lineOf(line, `Caption line ${index + 1}`, duration, ids),
  )
  return lines.length ? { ...look, lines } : null
}

function lineOf(
  raw: unknown,
  where: string,
  duration: number,
  ids: Set<string>,
): LibraryTextCaptionLine {
  if (!isRecord(raw)) return refuse(`${where} is not a caption line.`)
  const id = idOf(raw.id, where, ids)
  const span = readSpan(raw, duration, where)
  const { text } = raw
  if (typeof text !== 'string') return refuse(`${where}: the words must be text.`)
  const length = lengthOf(text)
  return length <= DESIGN_CAPTION_LINE_MAX
    ? { id, ...span, text }
    : refuse(
        `${where}: it is ${length} characters; a line takes at most ${DESIGN_CAPTION_LINE_MAX}.`,
      )
}

function cropOf(raw: unknown): LibraryTextCrop | null {
  const where = 'The crop'
  if (raw == null) return null
  if (!isRecord(raw))
    return refuse(`${where} must be an object: a shape and a window on the canvas.`)
  const r = CROP_RATIOS.find((known) => known === raw.r)
  if (!r) return refuse(`${where}: the shape must be one of ${CROP_RATIOS.join(', ')}.`)
  const w = numberIn(raw.w, DESIGN_CROP_MIN, CW, 'the width', where)
  const h = numberIn(raw.h, DESIGN_CROP_MIN, CH, 'the height', where)
  const x = numberIn(raw.x, 0, CW, 'x', where)
  const y = numberIn(raw.y, 0, CH, 'y', where)
  return x + w <= CW + TIME_TOLERANCE && y + h <= CH + TIME_TOLERANCE
    ? { r, x, y, w, h }
    : refuse(`${where}: its window ${w} x ${h} at ${x}, ${y} runs off the ${CW} x ${CH} canvas.`)
}
