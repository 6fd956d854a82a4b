import { directionOf } from '../../entry/direction.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { uid } from '../ids.ts'
import { charactersOf, firstWords } from '../letters.ts'
import { anim, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { fullTxt, rest } from '../texts.ts'

const WIDTH = 300
/** The width of a letter, as a share of the font size. */
const LETTER = 0.72
/** The number of letters that fit on the arc at the smallest size. */
const ARC_LETTERS = 27

/** The largest letter size at which a text fits on the arc. */
const arcSize = (length: number) => Math.max(18, Math.min(40, WIDTH / (LETTER * length)))

export const curve: Style = {
  id: 'curve',
  slots: { arc: { w: 300, h: 112, pref: [0.5, 0.08], minFont: 18 } },
  build(w, p) {
    const whole = fullTxt(w)
    const direction = directionOf(whole)
    const [offer, left] = firstWords(whole, ARC_LETTERS)
    const more = [left, rest(w)].join(' ').trim()
    const { length } = charactersOf(offer)
    const size = arcSize(length)
    // For a layer placed by hand, skips the part of the animation before the first letter.
    const skip = p.manual ? (Math.max(0, 50 - (length * size * LETTER * 0.85) / 6) / 105) * 0.8 : 0
    const draw = (t: number) => {
      const id = uid()
      return html` <svg
          class="arc"
          width="327"
          height="92"
          viewBox="0 0 ${WIDTH} 84"
          style="${st(anim('write', t - skip, 0.8, 'linear'))}"
        >
          <path id="${id}" d="M10 78Q150 0 290 78" fill="none" />
          <text
            text-anchor="middle"
            direction="${direction}"
            style="font-size:${size.toFixed(1)}px"
          >
            <textPath href="#${id}" startOffset="50%">${offer}</textPath>
          </text>
        </svg>
        ${more && html`<div class="more x2" style="${st(anim('fadeUp', t + 0.7, 0.5))}">${fitted(220, 23, more, more, { direction: left ? direction : undefined })}</div>`}`
    }
    return wrapper('curve', p.place('arc', draw, { k: 'cut', first: 0.4 }))
  },
}
