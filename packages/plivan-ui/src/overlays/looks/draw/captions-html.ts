import type {
  LibraryTextCaptionLine,
  LibraryTextCaptions,
} from '@plivan/contract/records/library-text.ts'
import { wordTimes } from '../../entry/caption-words.ts'
import { bindFigures, wordsOf } from '../figures.ts'
import { html } from '../html.ts'
import { drawInReadingOrder } from '../reading-order.ts'
import { safeColour } from './colour.ts'

const TO_THE_END = 0.02

/**
 * Draws the captions. Each word is highlighted while it is spoken, the last one until its line
 * disappears.
 */
export function capsHTML({ style, k1, k2, fs, y, lines }: LibraryTextCaptions, duration: number) {
  return html` <div
    class="layer caps cap-${style}"
    data-id="caps"
    style="--k1:${safeColour(k1)};--k2:${safeColour(k2)};--fs:${fs}px;--cy:${y}px"
  >
    ${lines.map((line) => lineHTML(line, style, duration))}
  </div>`.text
}

function lineHTML(line: LibraryTextCaptionLine, style: string, duration: number) {
  const times = wordTimes(line)
  const text = wordsOf(bindFigures(line.text)).join(' ')
  const words = text.split(/\s/)
  const draw = (part: string, word: number) => {
    const [from, to] = times[word] ?? [line.start, line.end]
    // Punctuation that is drawn apart from its word is not highlighted.
    const isSign = part !== words[word] && !/[\p{L}\p{N}]/u.test(part)
    const until = word < times.length - 1 ? to : null
    const spoken = switched('cap', from, isSign ? from : until)
    return html`<span class="w" style="animation:${spoken}">${part}</span>`
  }
  const drawn =
    style === 'one'
      ? words.map(draw)
      : drawInReadingOrder(text, (piece) => draw(piece.text, piece.word), { parted: true })
  const end = duration - line.end > TO_THE_END ? line.end : null
  return html`<div
    class="cap"
    dir="auto"
    data-fit="332"
    style="animation:${switched('lay', line.start, end)}"
  >
    ${drawn}
  </div>`
}

const switched = (name: string, from: number, to: number | null) =>
  `${name}-on .001s linear ${from.toFixed(3)}s both${
    to === null ? '' : `, ${name}-off .001s linear ${to.toFixed(3)}s forwards`
  }`
