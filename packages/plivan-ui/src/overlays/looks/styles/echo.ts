import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { anim, spr, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { fullTxt, rest } from '../texts.ts'

const COPIES = [0.3, 0.36, 0.42]

export const echo: Style = {
  id: 'echo',
  slots: { blk: { w: 270, h: 150, pref: [0.5, 0.08], minFont: 19 } },
  build(w, p) {
    const offer = fullTxt(w)
    const more = rest(w)
    const draw = (t: number) =>
      html` <div class="words">
          ${COPIES.map((delay, i) => {
            const out = st(anim('echoOut', t + delay, 0.55, 'var(--soft)'))
            return html`<div class="copy c${i + 1}" style="${out}">${fitted(290, 76, offer)}</div>`
          }).reverse()}
          <div class="front" style="${st(spr(t, 'spr', 0.6))}">${fitted(290, 76, offer)}</div>
        </div>
        ${more && html`<div class="more x2" style="${st(anim('fadeUp', t + 0.6, 0.5))}">${fitted(300, 19, more)}</div>`}`
    return wrapper('echo', p.place('blk', draw, { k: 'cut' }))
  },
}
