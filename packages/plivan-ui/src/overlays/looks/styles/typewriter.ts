import { perBeat } from '../beats.ts'
import { html } from '../html.ts'
import { charactersOf, eachLetter } from '../letters.ts'
import { loop, off, on, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { cap, codeTxt, said } from '../texts.ts'

const LETTERS_A_SECOND = 22

/** The letters of a text, each followed by the cursor until the next one is typed. */
function typed(text: string, t: number, duration: number) {
  const characters = charactersOf(text)
  const at = (index: number) => t + 0.2 + index / LETTERS_A_SECOND
  const keys = eachLetter(text, (letter, i) => {
    const next = at(characters[i + 1] === ' ' ? i + 2 : i + 1)
    return html`<span class="lt" style="${st(on(at(i)))}">
      ${letter}<i class="cursor" style="${st(on(at(i)), off(next, duration))}"></i>
    </span>`
  })
  const blinks = loop('blink2', 0.8, t, 'steps(1, end)', 'normal')
  return html`<div class="page" dir="auto" data-fit="300">
    <i class="cursor" style="${st(off(at(0), duration))}"></i>
    ${keys}<i style="${st(on(at(characters.length)), blinks)}"></i>
  </div>`
}

export const typewriter: Style = {
  id: 'typewriter',
  slots: { tx: { w: 290, h: 84, pref: [0.2, 0.05], minFont: 34 } },
  build(w, p) {
    const list = [
      w.hookCap,
      said(w.sentenceCap),
      said(cap(w.extra || w.line || '')),
      codeTxt(w, 'Code ') || w.offerCap,
    ]
    const page = perBeat(p, list, (text, t) => typed(text, t, p.D))
    return wrapper('typewriter', p.place('tx', page, { k: 'cut', first: 0, delay: 0 }))
  },
}
