import type {
  LibraryTextCaptionLine,
  LibraryTextCaptions,
} from '@plivan/contract/records/library-text.ts'
import { wordTimes } from '../../entry/caption-words.ts'
import { BOUND, withFigures, wordsOf } from '../figures.ts'
import { html } from '../html.ts'
import { inRuns } from '../letters.ts'
import { safeColour } from './colour.ts'

const TO_THE_END = 0.02
/** A blank alone would let words in boxes part. */
const JOINT = `\u2060${BOUND}\u2060`

/** Draws the captions. Each word is marked while it is spoken, the last one until its line goes. */
export function capsHTML({ style, k1, k2, fs, y, lines }: LibraryTextCaptions, duration: number) {
  return html` <div
    class="layer caps cap-${style}"
    data-id="caps"
    style="--k1:${safeColour(k1)};--k2:${safeColour(k2)};--fs:${fs}px;--cy:${y}px"
  >
    ${lines.map((line) => lineHTML(line, duration))}
  </div>`.text
}

function lineHTML(line: LibraryTextCaptionLine, duration: number) {
  const times = wordTimes(line)
  const parts = wordsOf(withFigures(line.text)).flatMap((word) =>
    word.split(/\s/).map((part, n) => [n > 0 ? JOINT : ' ', part] as const),
  )
  const words = parts.map(([blank, text], index) => {
    const [from, to] = times[index] ?? [line.start, line.end]
    const spoken = switched('cap', from, index < times.length - 1 ? to : null)
    return { text, blank, drawn: html`<span class="w" style="animation:${spoken}">${text}</span>` }
  })
  const end = duration - line.end > TO_THE_END ? line.end : null
  return html`<div
    class="cap"
    dir="auto"
    data-fit="332"
    style="animation:${switched('lay', line.start, end)}"
  >
    ${inRuns(words)}
  </div>`
}

const switched = (name: string, from: number, to: number | null) =>
  `${name}-on .001s linear ${from.toFixed(3)}s both${
    to === null ? '' : `, ${name}-off .001s linear ${to.toFixed(3)}s forwards`
  }`
