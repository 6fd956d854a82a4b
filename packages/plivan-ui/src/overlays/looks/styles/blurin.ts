import type { DerivedWords } from '../../kit-scripts/kit.ts'
import { wait } from '../beats.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { charactersOf, letters } from '../letters.ts'
import { anim, off, st } from '../motion.ts'
import type { Placement } from '../placement.ts'
import { type Style, wrapper } from '../style.ts'
import { codeTxt, dotted, fullCap, rest } from '../texts.ts'

const CONFETTI: [x: number, delay: number, size: number, colour: number][] = [
  [30, 0, 6, 0],
  [80, 0.6, 4, 1],
  [140, 0.2, 5, 2],
  [200, 1.1, 3.5, 1],
  [255, 0.4, 6, 0],
  [310, 0.9, 4, 2],
  [60, 1.6, 3, 1],
  [175, 1.9, 5, 0],
  [290, 2.2, 3.5, 2],
  [110, 2.6, 4.5, 1],
]

/** Confetti that falls once and disappears when the last beat starts. */
function confetti(p: Placement) {
  const [first] = p.beats
  const last = p.beats.at(-1)
  if (!first || !last) return null
  const gone = p.beats.length > 1 ? last.t0 : null
  return CONFETTI.map(([x, delay, size, colour]) => {
    const fall = anim('fall', first.t0 + wait(p, 0.3) + delay, 5.5, 'linear')
    return html`<i
      class="bit c${colour}"
      style="left:${x}px;width:${size}px;height:${size * 1.7}px;${st(fall, off(gone, p.D))}"
    ></i>`
  })
}

const HEADLINE_STEP = 0.05

const block = (w: DerivedWords, isSmall: boolean) => (t: number) => {
  const headline = fullCap(w)
  const second = isSmall ? '' : rest(w)
  const after = t + 0.15 + HEADLINE_STEP * charactersOf(headline).length
  const blurred = (text: string, start: number, step: number) =>
    letters(text, start, step, 'blurIn', 0.7, 'var(--soft)')
  const details = dotted(w.dates, codeTxt(w))
  return html` <div class="kicker" style="${st(anim('fade', t, 0.6))}">
      <i></i>${fitted(isSmall ? 130 : 240, 16, w.event || 'This week only')}<i></i>
    </div>
    <div class="headline">
      ${fitted(isSmall ? 168 : 320, isSmall ? 54 : 96, headline, blurred(headline, t + 0.15, HEADLINE_STEP))}
    </div>
    ${second && html`<div class="second x2">${fitted(320, 33, second, blurred(second, after, 0.035))}</div>`}
    ${details && html`<div class="details x2" style="${st(anim('fade', t + 1.2, 0.6))}">${fitted(isSmall ? 260 : 320, 15, details)}</div>`}`
}

export const blurin: Style = {
  id: 'blurin',
  slots: {
    blk: { w: 320, h: 190, pref: [0.5, 0.05], when: 'first', minFont: 15 },
    sm: { w: 190, h: 110, pref: [0.5, 0.05], when: ({ i }) => i > 0, minFont: 15 },
  },
  build: (w, p) =>
    wrapper('blurin', [
      p.g && confetti(p),
      p.place('blk', block(w, false), { k: 'cut', first: 0.3 }),
      p.place('sm', block(w, true), { k: 'cut', delay: 0.3 }),
    ]),
}
