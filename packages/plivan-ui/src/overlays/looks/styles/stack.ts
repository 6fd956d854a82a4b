import { CH } from '../../entry/canvas.ts'
import { wait } from '../beats.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { charactersOf } from '../letters.ts'
import { anim, loop, on, st } from '../motion.ts'
import type { Placement } from '../placement.ts'
import { type Style, wrapper } from '../style.ts'
import { dotted, fullTxt } from '../texts.ts'

const ROW = 76
const MIDDLE = 3

/** Draws rows that are wide enough to drift without showing their ends. */
const wall = (offer: string, details: string, { safe }: Placement, t: number) => {
  const times = Math.max(3, Math.ceil(1200 / (32 * charactersOf(offer).length)))
  const row = html`${Array.from({ length: times }, () => html`<span dir="auto">${offer}</span>`)}`
  const top = safe.y + safe.h / 2 - ROW / 2 - MIDDLE * ROW
  const rows = Math.ceil((CH - top) / ROW)
  return html` <div class="wall" style="${st(anim('wipeUp', t, 0.35))}"></div>
    <div class="rows" style="top:${top}px;${st(on(t + 0.2))}">
      ${Array.from({ length: rows }, (_, i) => {
        const [comes, drifts] = i % 2 ? ['inR', 'driftR'] : ['inL', 'driftL']
        const from = t + 0.2 + 0.06 * i
        const cls = i === MIDDLE ? 'mid' : i % 4 === 1 ? 'ol' : ''
        const drift = st(loop(drifts, 3, from + 0.5, 'linear', 'normal'))
        return html` <div class="row ${cls}" style="${st(anim(comes, from, 0.5, 'var(--soft)'))}">
          <div style="--step:${(-100 / times).toFixed(4)}%;${drift}">${row}</div>
        </div>`
      })}
    </div>
    ${
      details &&
      html` <div
        class="foot"
        style="left:${safe.x}px;width:${safe.w}px;bottom:${CH - safe.y - safe.h + 14}px;${st(anim('fade', t + 0.7, 0.4))}"
      >
        ${fitted(safe.w - 20, 15, details)}
      </div>`
    }`
}

export const stackStyle: Style = {
  id: 'stack',
  slots: { lab: { w: 150, h: 60, pref: [0.1, 0.1], when: 'not-last', minFont: 40 } },
  build(w, p) {
    const offer = fullTxt(w)
    const t = p.end + wait(p, 0.2)
    return wrapper('stack', [
      p.place('lab', () => html`<div class="lab">${fitted(280, 40, offer)}</div>`, {
        vars: () => '--r:4deg',
      }),
      p.g && wall(offer, dotted(w.dates, w.site), p, t),
    ])
  },
}
