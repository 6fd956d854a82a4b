import type { DerivedWords } from '../../kit-scripts/kit.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { loop, spr, st } from '../motion.ts'
import type { Style } from '../style.ts'
import { wrapper } from '../style.ts'
import { bigTxt, postTxt } from '../texts.ts'

const SIDE = 132
const PETALS = 12
/** How far from the centre the words may extend, in canvas pixels. */
const ROOM = 74

/** The outline of a scalloped sticker. */
const flower = () => {
  const corner = (index: number) => {
    const turn = (2 * Math.PI * index) / PETALS
    return [Math.cos(turn), Math.sin(turn)].map((way) => (SIDE / 2 + 50 * way).toFixed(2)).join(' ')
  }
  const arcs = Array.from({ length: PETALS }, (_, index) => `A15 15 0 0 1 ${corner(index + 1)}`)
  return `M${corner(0)}${arcs.join('')}Z`
}

const face = (w: DerivedWords) => {
  const big = bigTxt(w)
  const figure = html`<span class="fig"
    >${w.numCur}${w.numVal}${w.numPct && html`<sup>%</sup>`}</span
  >`
  const post = postTxt(w)
  return html`${w.pre && html`<span class="pre">${w.pre}</span>`}${fitted(130, 68, big, w.isNum ? figure : big, { height: 96, letter: 0.68 })}${post && fitted(130, 32, post, post, { height: 52 })}`
}

export const diecut: Style = {
  id: 'diecut',
  slots: { stk: { w: 186, h: 207, pref: [0.5, 0.1], minFont: 15 } },
  build(w, p) {
    const more = w.extra || w.lineCap
    return wrapper(
      'diecut',
      p.place(
        'stk',
        (t) =>
          html`<div class="die" data-round="${ROOM}" style="${st(loop('wob', 1.3, t + 0.7))}">
              <svg viewBox="0 0 132 132"><path d="${flower()}" /></svg>
              <div class="in">${face(w)}</div>
            </div>
            ${more && html`<span class="pill x2" dir="auto" data-fit="250" style="${st(spr(t + 0.45, 'sprR'))}">+ ${more}</span>`}`,
      ),
    )
  },
}
