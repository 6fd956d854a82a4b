import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { charactersOf, letters } from '../letters.ts'
import { anim, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { fullTxt, rest } from '../texts.ts'

const TYPED = 0.04

/** A title in typed capitals with a handwritten note below it. */
const page = (title: string, note: string) => (t: number) => {
  const write = anim('write', t + TYPED * charactersOf(title).length + 0.1, 0.8, 'linear')
  return html` <div class="title">
      ${fitted(320, 50, title, letters(title, t, TYPED, 'fade', 0.12, 'linear'))}
    </div>
    ${note && html`<div class="note" style="${st(write)}">${fitted(300, 31, note)}</div>`}`
}

export const vlog: Style = {
  id: 'vlog',
  slots: {
    tt: { w: 270, h: 100, pref: [0.5, 0.1], when: 'not-last', minFont: 31 },
    end: { w: 250, h: 100, pref: [0.5, 0.5], when: 'last', minFont: 31 },
  },
  build: (w, p) =>
    wrapper('vlog', [
      p.place('tt', (t) => page(fullTxt(w), rest(w).toLowerCase())(t), { k: 'cut', first: 0.4 }),
      p.place('end', page('SHOP NOW', 'link in bio'), { k: 'cut', delay: 0.4 }),
    ]),
}
