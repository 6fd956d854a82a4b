import {
  LIBRARY_TEXT_CAPTION_LINES_MAX,
  type LibraryTextCaptionLine,
  type LibraryTextCaptions,
} from '@plivan/contract/records/library-text.ts'
import { cutAt, tenths, thousandths } from '../../kit/player/clips.ts'
import { clamp } from '../../lib/clamp.ts'
import { wordsOf, wordTimes } from './caption-words.ts'

/*
 * Edits return new captions and never change the old ones. An impossible edit returns the same
 * object.
 */

/** The minimum duration of a line, in seconds. */
export const LINE_SHORTEST = 0.3

export const lineId = (number: number) => `line-${number}`

/** Splits a line in two. Each half keeps the words that are spoken in it. */
export function lineSplit(caps: LibraryTextCaptions, id: string, seconds: number) {
  const line = caps.lines.find((other) => other.id === id)
  const cut = line && cutAt(line, seconds, LINE_SHORTEST)
  if (!line || cut == null || lineSplitRefusal(caps, id, seconds)) return caps
  const [before, after] = sharedWords(line, cut)
  return withLine(
    caps,
    line,
    { ...line, end: cut, text: before },
    { id: nextLineId(caps.lines), start: cut, end: line.end, text: after },
  )
}

/**
 * Why a line cannot be split at this second: `playhead` if it is too close to an end of the line,
 * `full` if there are too many lines. Null if the line can be split.
 */
export function lineSplitRefusal(caps: LibraryTextCaptions, id: string, seconds: number) {
  const line = caps.lines.find((other) => other.id === id)
  if (!line || cutAt(line, seconds, LINE_SHORTEST) === null) return 'playhead'
  return caps.lines.length >= LIBRARY_TEXT_CAPTION_LINES_MAX ? 'full' : null
}

export function lineTrimmed(
  caps: LibraryTextCaptions,
  id: string,
  edge: 'start' | 'end',
  seconds: number,
) {
  const line = caps.lines.find((other) => other.id === id)
  const cut = line && cutAt(line, seconds, LINE_SHORTEST, edge === 'start' ? 'after' : 'before')
  return line && cut != null ? withLine(caps, line, { ...line, [edge]: cut }) : caps
}

/** Moves a line or one of its ends, at most up to the neighbouring lines. */
export function lineDragged(
  caps: LibraryTextCaptions,
  id: string,
  part: 'start' | 'end' | 'move',
  dt: number,
  duration: number,
) {
  const index = caps.lines.findIndex((line) => line.id === id)
  const line = caps.lines[index]
  if (!line || duration <= 0) return caps
  const low = caps.lines[index - 1]?.end ?? 0
  const high = caps.lines[index + 1]?.start ?? duration
  const moved = dragged(line, part, dt, low, high)
  const stays = moved.start === line.start && moved.end === line.end
  return stays ? caps : withLine(caps, line, { ...line, ...moved })
}

function dragged(
  { start, end }: LibraryTextCaptionLine,
  part: 'start' | 'end' | 'move',
  dt: number,
  low: number,
  high: number,
) {
  if (part === 'start') {
    const latest = Math.max(low, end - LINE_SHORTEST)
    return { start: clamp(tenths(start + dt), low, latest), end }
  }
  if (part === 'end') {
    const earliest = Math.min(high, start + LINE_SHORTEST)
    return { start, end: clamp(tenths(end + dt), earliest, high) }
  }
  const length = end - start
  const moved = clamp(tenths(start + dt), low, Math.max(low, high - length))
  return { start: moved, end: thousandths(moved + length) }
}

/** A word belongs to the half in which most of it is spoken. */
function sharedWords(line: LibraryTextCaptionLine, cut: number) {
  const words = wordsOf(line.text)
  const times = wordTimes(line)
  const before = times.filter(([from, to]) => (from + to) / 2 < cut).length
  return [words.slice(0, before).join(' '), words.slice(before).join(' ')] as const
}

/** Returns an unused line id. */
function nextLineId(lines: readonly LibraryTextCaptionLine[]) {
  const taken = new Set(lines.map(({ id }) => id))
  let number = lines.length + 1
  while (taken.has(lineId(number))) number += 1
  return lineId(number)
}

const withLine = (
  caps: LibraryTextCaptions,
  line: LibraryTextCaptionLine,
  ...now: LibraryTextCaptionLine[]
): LibraryTextCaptions => ({
  ...caps,
  lines: caps.lines.toSpliced(caps.lines.indexOf(line), 1, ...now),
})
