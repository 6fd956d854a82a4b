import { beatsOf, pick, wait } from '../beats.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { wordsPop } from '../letters.ts'
import { anim, off, on, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { cap, codeTxt, needed, said } from '../texts.ts'

export const label: Style = {
  id: 'label',
  slots: {
    lb: { w: 170, h: 60, pref: [0, 0.04], minFont: 58 },
    ln: { w: 200, h: 30, pref: [0, 0.16], minFont: 25 },
  },
  build(w, p) {
    const list = [
      said(w.sentenceCap),
      said(w.lineCap),
      said(cap(w.extra || w.line || '')),
      said(codeTxt(w, 'Use code ')) || cap(w.site ?? ''),
    ]
    const title = (t: number) => {
      const text = said(needed(w.offerCap, 'an offer'))
      return html`<div class="title" style="${st(anim('blurIn', t, 0.6, 'var(--soft)'))}">
        ${fitted(300, 58, text)}
      </div>`
    }
    return wrapper('label', [
      p.place('lb', title, { k: 'cut', first: 0.4 }),
      p.place(
        'ln',
        (_, run) =>
          html` <div class="beats line">
            ${beatsOf(p, run).map(({ i, t0, t1 }) => {
              const t = t0 + wait(p, 0.5)
              const text = pick(list, i, p.beats.length)
              const shown = st(on(t), off(t1, p.D))
              return html`<div style="${shown}">
                ${fitted(310, 27, text, wordsPop(text, t, 0.12, 'fadeUp'))}
              </div>`
            })}
          </div>`,
        { k: 'cut', first: 0, delay: 0 },
      ),
    ])
  },
}
