import { wait } from '../beats.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { eachLetter } from '../letters.ts'
import { anim, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { fullCap, rest } from '../texts.ts'

export const bigword: Style = {
  id: 'bigword',
  slots: { wd: { w: 320, h: 130, pref: [0.5, 0.03], minFont: 27 } },
  build(w, p) {
    const text = fullCap(w)
    const more = rest(w)
    return wrapper(
      'bigword',
      p.place(
        'wd',
        (t, run) => {
          const leaves = run.i1 < p.beats.length - 1
          const letters = eachLetter(text, (letter, i) => {
            const rise = anim('rise', t + wait(p, 0.05) + 0.05 * i, 0.55, 'var(--soft)')
            const drop = leaves
              ? anim('drop', run.t1 - 0.4 + 0.02 * i, 0.3, 'ease-in', 'forwards')
              : ''
            return html`<span class="lt" style="${st(rise, drop)}">${letter}</span>`
          })
          return html` <div class="edge">${fitted(320, 150, text, letters)}</div>
            ${more && html`<div class="more x2" style="${st(anim('fade', t + 0.5, 0.6))}">${fitted(310, 27, more)}</div>`}`
        },
        { k: 'cut', first: 0.3, delay: 0.05 },
      ),
    )
  },
}
