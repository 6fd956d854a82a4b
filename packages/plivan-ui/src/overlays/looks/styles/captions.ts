import { type Direction, directionOf } from '../../entry/direction.ts'
import type { DerivedWords } from '../../kit-scripts/kit.ts'
import { beatsOf, pick, wait } from '../beats.ts'
import { wordsOf } from '../figures.ts'
import { html } from '../html.ts'
import { anim, off, on, st } from '../motion.ts'
import type { Placement, Run } from '../placement.ts'
import { drawInReadingOrder, type Piece } from '../reading-order.ts'
import { type Style, wrapper } from '../style.ts'
import { chunksOf, JOINER } from './caption-chunks.ts'

const SLOWEST_WORD = 0.5

function script(w: DerivedWords, { rests }: Placement) {
  const offer = w.code ? `Use code ${w.code}` : w.offerCap
  if (rests) return [offer.trim() || 'Link in bio']
  return [
    w.hook ?? '',
    w.sentence ?? '',
    [w.line, w.extra].filter(Boolean).join('. '),
    `${offer}. Link in bio`,
  ]
}

function lines(w: DerivedWords, p: Placement, run: Run) {
  return beatsOf(p, run).map(({ i, t0, t1 }) => {
    const list = script(w, p).filter((text) => text.trim())
    const text = p.manual ? list.join('. ') : pick(list, i, p.beats.length)
    const start = t0 + wait(p, i === 0 ? 0.25 : 0.1)
    // A still picture shows only one line, which therefore is the whole text.
    const chunks = p.rests ? [[wordsOf(text).join(JOINER)]] : chunksOf(text, w.offer)
    return spoken(chunks, directionOf(text), start, t1 - 0.1, p)
  })
}

/** Shows the lines one after another and highlights each word while it is spoken. */
function spoken(
  chunks: string[][],
  direction: Direction,
  start: number,
  end: number,
  { manual, rests, D }: Placement,
) {
  const count = chunks.flat().length
  const even = (end - start) / count
  const share = manual ? Math.min(SLOWEST_WORD, even) : even
  // On a still picture the last line stays, or there would be no words on it.
  const last = rests ? null : manual ? start + count * share + 1.2 : end
  let said = 0
  return chunks.map((chunk, n) => {
    const from = start + said * share
    said += chunk.length
    const to = n < chunks.length - 1 ? start + said * share : last
    const draw = ({ text, word }: Piece) => {
      const at = from + word * share
      const lit = anim('hlOn', at, 0.14, 'var(--ease)', 'forwards')
      const dark = word < chunk.length - 1 && anim('hlOff', at + share, 0.001, 'linear', 'forwards')
      return html`<span class="say" style="${st(lit, dark || '')}"
        >${text.replaceAll(JOINER, ' ')}</span
      >`
    }
    const parts = drawInReadingOrder(chunk.join(' '), draw, { direction })
    return html`<div dir="${direction}" data-fit="340" style="${st(on(from), off(to, D))}">
      ${parts}
    </div>`
  })
}

export const captions: Style = {
  id: 'captions',
  slots: { cap: { w: 320, h: 56, kind: 'band', pref: [0.5, 0.75], minFont: 40 } },
  build: (w, p) =>
    wrapper(
      'captions',
      p.place('cap', (_, run) => html`<div class="beats">${lines(w, p, run)}</div>`, {
        k: 'cut',
        first: 0,
        delay: 0,
      }),
    ),
}
