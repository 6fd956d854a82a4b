import { directionOf } from '../../entry/direction.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { uid } from '../ids.ts'
import { charactersOf, firstWords } from '../letters.ts'
import { loop, st } from '../motion.ts'
import type { Style } from '../style.ts'
import { wrapper } from '../style.ts'
import { bigTxt, fullTxt, postTxt } from '../texts.ts'

const RIM = 356
/** How far from the centre the words may extend, in canvas pixels. */
const ROOM = 56
/** The number of readable letters that fit around the rim. */
const RIM_LETTERS = 36
const DOT = ' · '

/** Repeats the offer up to three times, as often as it fits around the rim. */
function rimText(offer: string) {
  const [first] = firstWords(offer, RIM_LETTERS - DOT.length)
  const once = first + DOT
  const length = charactersOf(once).length
  const times = Math.min(3, Math.max(1, Math.floor(RIM_LETTERS / length)))
  // Text on a path is always laid out from the left, so a right-to-left offer gets direction marks.
  const text =
    directionOf(offer) === 'rtl' ? `\u2067${once.repeat(times)}\u2069` : once.repeat(times)
  return { text, size: Math.min(17, RIM / (0.62 * times * length)) }
}

export const stamp: Style = {
  id: 'stamp',
  slots: { stp: { w: 186, h: 186, pref: [1, 0.8], minFont: 15 } },
  build(w, p) {
    const big = bigTxt(w)
    const post = postTxt(w)
    const rim = rimText(fullTxt(w))
    return wrapper(
      'stamp',
      p.place(
        'stp',
        (t) => {
          const id = uid()
          return html`<div class="disc" data-round="${ROOM}">
            <svg
              class="rim"
              viewBox="0 0 150 150"
              style="${st(loop('spin', 14, t, 'linear', 'normal'))}"
            >
              <path id="${id}" d="M75 18a57 57 0 1 1-.01 0" fill="none" />
              <text style="font-size:${rim.size.toFixed(1)}px">
                <textPath href="#${id}" textLength="${RIM}" lengthAdjust="spacing"
                  >${rim.text}</textPath
                >
              </text></svg
            ><svg class="rim" viewBox="0 0 150 150"><circle cx="75" cy="75" r="45.5" /></svg>
            <div class="in">
              ${w.pre && html`<span class="pre">${w.pre}</span>`}${fitted(99, 52, big, big, { height: 96 })}${post && fitted(90, 24, post, post, { height: 36 })}
            </div>
          </div>`
        },
        { k: 'press', d: 0.7 },
      ),
    )
  },
}
