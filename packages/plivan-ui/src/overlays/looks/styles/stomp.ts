import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { anim, st } from '../motion.ts'
import type { Placement } from '../placement.ts'
import { type Style, wrapper } from '../style.ts'
import { bigTxt, postTxt, rest } from '../texts.ts'

const stomp = (t: number) => st(anim('stomp', t, 0.3, 'cubic-bezier(.5,0,.9,.6)'))

const dropped = (text: string, size: number, t: number, cls = '') =>
  html`<div class="line ${cls}" style="${stomp(t)}">${fitted(320, size, text)}</div>`

/** Shakes the whole look each time a line lands. */
const shakes = (p: Placement) =>
  [
    ...p.runs('blk').flatMap(({ t0 }) => [t0, t0 + 0.45, t0 + 0.9]),
    ...p.runs('shop').flatMap(({ t0 }) => [t0, t0 + 0.4]),
  ].map((t) => anim('shake', t + 0.2, 0.28, 'linear', 'none'))

export const stompStyle: Style = {
  id: 'stomp',
  slots: {
    blk: { w: 320, h: 290, pref: [0.5, 0.1], when: 'not-last', minFont: 30 },
    shop: { w: 260, h: 100, pref: [0.5, 0.5], when: 'last', minFont: 18 },
  },
  build(w, p) {
    const blk = (t: number) => {
      const post = postTxt(w)
      const more = rest(w)
      return html` ${w.pre && dropped(w.pre, 34, t)}${dropped(bigTxt(w), 134, t, 'first')}
      ${post && dropped(post, 134, t + 0.45)}
      ${more && dropped(more.toUpperCase(), 36, t + 0.9, 'x2')}`
    }
    const shop = (t: number) =>
      html` <div class="call">
          <span style="${stomp(t)}">SHOP</span>
          <span class="first" style="${stomp(t + 0.4)}">NOW</span>
        </div>
        ${w.site && html`<div class="site" style="${st(anim('fadeUp', t + 0.8, 0.4))}">${fitted(300, 18, w.site)}</div>`}`
    return wrapper(
      'stomp',
      [p.place('blk', blk, { k: 'cut' }), p.place('shop', shop, { k: 'cut', delay: 0.3 })],
      st(...shakes(p)),
    )
  },
}
