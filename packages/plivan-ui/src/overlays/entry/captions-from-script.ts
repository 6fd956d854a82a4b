import type {
  LibraryTextCaptionLine,
  LibraryTextCaptions,
  LibraryTextClip,
} from '@plivan/contract/records/library-text.ts'
import { clipStarts, SAME, thousandths } from '../../kit/player/clips.ts'
import { LINE_SHORTEST, lineId } from './caption-lines.ts'
import { letterCount, wordsOf } from './caption-words.ts'

/** The minimum time for a line, in seconds. */
const LINE_LEAST = 0.6
/** The time without captions at each end of the video, in seconds. */
const LINE_MARGIN = 0.2
const CHUNK_WORDS = 6
const CHUNK_CHARS = 24
/** Words that begin a new thought. Lines preferably break before them. */
const BREAK_BEFORE =
  /^(?:and|but|or|so|because|when|while|with|without|for|from|to|that|which|who)$/i
/** Words that belong to the next word. Lines should not end with them. */
const LEANS =
  /^(?:a|an|the|my|your|our|their|his|her|its|no|one|very|of|in|on|at|by|to|for|from|with|and|or|but)$/i

/**
 * Latin punctuation ends a sentence only before a space, so that "$19.99" is not split. A line
 * break also ends a sentence.
 */
const SENTENCE_END = /[.!?]+(?:\s+|$)|[。！？]+(?![。！？」』”’）])|\n/
const PAUSES = /[,;:]+(?=\s|$)/g
/** Chinese and Japanese have no spaces, so a line can only end at a pause. */
const WIDE_PAUSES = /[、，；]/g

export const CAPTION_DEFAULTS: Omit<LibraryTextCaptions, 'lines'> = {
  style: 'highlight',
  k1: '#ffb13d',
  k2: '#ffffff',
  fs: 30,
  y: 400,
}

/** Makes captions for the kept parts of a video from the script of the whole source. */
export const captionsFromScript = (
  script: string,
  sourceDuration: number,
  clips: readonly LibraryTextClip[],
  chosen: Partial<typeof CAPTION_DEFAULTS> = {},
): LibraryTextCaptions => ({
  ...CAPTION_DEFAULTS,
  ...chosen,
  lines: linesInParts(linesFromScript(script, sourceDuration), clips),
})

/**
 * Moves each line to where the finished video plays most of it. Lines from removed parts are
 * dropped.
 */
function linesInParts(
  lines: readonly LibraryTextCaptionLine[],
  clips: readonly LibraryTextClip[],
): LibraryTextCaptionLine[] {
  const starts = clipStarts(clips)
  const moved = lines.flatMap((line) => {
    const played: { start: number; end: number }[] = []
    for (const [at, clip] of clips.entries()) {
      const by = (starts[at] ?? 0) - clip.in
      const start = thousandths(Math.max(line.start, clip.in) + by)
      const end = thousandths(Math.min(line.end, clip.out) + by)
      const before = played.at(-1)
      if (end <= start) continue
      if (before && start - before.end <= SAME) before.end = end
      else played.push({ start, end })
    }
    const [longest] = played.toSorted((a, b) => b.end - b.start - (a.end - a.start))
    const isLongEnough = longest && longest.end - longest.start >= LINE_SHORTEST - SAME
    return isLongEnough ? { ...line, ...longest } : []
  })
  return moved.toSorted((a, b) => a.start - b.start)
}

/**
 * Spreads the lines over the video in proportion to their length. Lines that do not fit at the end
 * are dropped.
 */
export function linesFromScript(script: string, duration: number): LibraryTextCaptionLine[] {
  const texts = chunksOf(script)
  const span = thousandths(duration - 2 * LINE_MARGIN)
  if (!texts.length || span < LINE_LEAST) {
    return [{ id: lineId(1), start: 0, end: thousandths(duration), text: texts[0] ?? '' }]
  }
  const kept = texts.slice(0, Math.max(1, Math.floor((span + SAME) / LINE_LEAST)))
  const lengths = sharedLengths(kept, span)
  let at = LINE_MARGIN
  return kept.map((text, index) => {
    const start = at
    const isLast = index === kept.length - 1
    at = thousandths(isLast ? duration - LINE_MARGIN : start + (lengths[index] ?? 0))
    return { id: lineId(index + 1), start, end: at, text }
  })
}

/** Splits a script into texts short enough to read at a glance. No text spans two sentences. */
export const chunksOf = (script: string) =>
  script
    .split(SENTENCE_END)
    .flatMap((sentence) =>
      chunksOfSentence(wordsOf(sentence.replace(PAUSES, '').replace(WIDE_PAUSES, ' '))),
    )

function chunksOfSentence(words: string[]) {
  const chunks: string[][] = []
  for (const word of words) {
    const chunk = chunks.at(-1)
    const isFull =
      !chunk || !fitsLine([...chunk, word]) || (chunk.length >= 2 && BREAK_BEFORE.test(word))
    if (isFull) chunks.push([word])
    else chunk.push(word)
  }
  return evened(chunks).map((chunk) => chunk.join(' '))
}

const fitsLine = (words: readonly string[]) =>
  words.length <= CHUNK_WORDS && words.join(' ').length <= CHUNK_CHARS

/**
 * Where there is room, avoids a single word on the last line and lines that end with a word like
 * "a".
 */
function evened(chunks: string[][]) {
  for (let at = chunks.length - 1; at > 0; at -= 1) {
    const [before = [], after = []] = chunks.slice(at - 1, at + 1)
    const isStray = after.length === 1 && at === chunks.length - 1
    if (isStray && fitsLine([...before, ...after])) before.push(...after.splice(0))
    for (let word = before.at(-1); word !== undefined; word = before.at(-1)) {
      const isAlone = isStray && after.length === 1 && before.length > 2
      if (!after.length || !(isAlone || LEANS.test(word)) || !fitsLine([word, ...after])) break
      after.unshift(word)
      before.pop()
    }
  }
  return chunks.filter((chunk) => chunk.length > 0)
}

/** Divides the time among the texts in proportion to their length. Each gets at least `LINE_LEAST`. */
export function sharedLengths(texts: readonly string[], span: number) {
  const weights = texts.map((text) => Math.max(1, letterCount(text)))
  const short = new Set<number>()
  for (;;) {
    const left = span - short.size * LINE_LEAST
    const whole = weights.reduce((sum, weight, at) => (short.has(at) ? sum : sum + weight), 0)
    const lengths = weights.map((weight, at) =>
      short.has(at) ? LINE_LEAST : (left * weight) / whole,
    )
    const tooShort = [...lengths.keys()].filter(
      (at) => !short.has(at) && (lengths[at] ?? 0) < LINE_LEAST - SAME,
    )
    if (!tooShort.length) return lengths
    for (const at of tooShort) short.add(at)
  }
}
