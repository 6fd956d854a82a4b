import { perBeat } from '../beats.ts'
import { wordsOf } from '../figures.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { wordsPop } from '../letters.ts'
import { anim, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { cap, codeTxt } from '../texts.ts'

const WORD_SECONDS = 0.12

export const background: Style = {
  id: 'background',
  slots: { tx: { w: 270, h: 136, pref: [0.5, 0.08], minFont: 31 } },
  build(w, p) {
    const list = [
      w.sentenceCap,
      w.lineCap,
      cap(w.extra || w.line || ''),
      codeTxt(w, 'Code ') || w.offerCap,
    ]
    const papers = perBeat(p, list, (text, t) => {
      // The paper unrolls as its words appear.
      const unroll = anim('unroll', t, WORD_SECONDS * wordsOf(text).length + 0.1, 'linear')
      const grown = wordsPop(text, t, WORD_SECONDS, 'grow')
      const paper = html`<span class="paper">${grown}</span>`
      return html`<div class="page" style="${st(unroll)}">
        ${fitted(280, 31, text, paper, { height: 200 })}
      </div>`
    })
    return wrapper('background', p.place('tx', papers, { k: 'cut', first: 0, delay: 0 }))
  },
}
