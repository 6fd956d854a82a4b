import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { charactersOf, eachLetter } from '../letters.ts'
import { loop, spr, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { bigTxt, postTxt, rest } from '../texts.ts'

/** The rotation of the letters in degrees and their downward shift in em. Both lists repeat. */
const TILTS = [-5, 3, 6, -3]
const RISES = [0.03, -0.04, 0.02, -0.02]

/**
 * Draws each letter four times on top of itself: to reserve its space, and as outline, body and
 * highlight.
 */
const row = (text: string, size: number, t: number) => {
  const letters = eachLetter(text, (letter, i) => {
    const pose = `rotate:${TILTS[i % 4]}deg;translate:0 ${RISES[i % 4]}em`
    return html` <span class="lt" style="${pose}">
      <span
        class="lt"
        style="${st(spr(t + 0.08 * i, 'bounceIn', 0.8), loop('float', 1.4, t + 0.9 + 0.23 * i))}"
      >
        <b>${letter}</b><b>${letter}</b><b>${letter}</b><b>${letter}</b>
      </span>
    </span>`
  })
  return fitted(330, size, text, letters)
}

export const puffy: Style = {
  id: 'puffy',
  slots: { blk: { w: 250, h: 270, pref: [0.5, 0.1], minFont: 17 } },
  build(w, p) {
    const big = bigTxt(w)
    const post = postTxt(w)
    const more = rest(w)
    const draw = (t: number) =>
      html` ${w.pre && html`<span class="sub" style="${st(spr(t, 'spr', 0.6))}">${w.pre}</span>`}
      ${row(big, 136, t)} ${post && row(post, 128, t + 0.08 * charactersOf(big).length)}
      ${more && html`<span class="sub x2" dir="auto" data-fit="300" style="${st(spr(t + 0.7, 'spr', 0.6))}">${more}</span>`}`
    return wrapper('puffy', p.place('blk', draw, { k: 'cut' }))
  },
}
