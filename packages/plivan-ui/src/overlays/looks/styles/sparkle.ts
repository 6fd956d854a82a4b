import { beatsOf, pick, wait } from '../beats.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { charactersOf, letters } from '../letters.ts'
import { loop, off, on, spr, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { codeTxt, dotted } from '../texts.ts'

const STAR =
  'M12 0C12.8 7.6 16.4 11.2 24 12 16.4 12.8 12.8 16.4 12 24 11.2 16.4 7.6 12.8 0 12 7.6 11.2 11.2 7.6 12 0Z'

/** The positions of the stars on the frame, as shares of its sides. */
const STARS: [x: number, y: number, size: number, delay: number][] = [
  [0, 0, 26, 0],
  [1, 0.15, 20, 0.5],
  [0.92, 1, 28, 0.9],
  [0.05, 0.85, 18, 1.2],
  [0.5, 0, 14, 0.3],
  [1, 0.6, 16, 0.8],
]

const LETTER = 0.02

const sign = (text: string, t: number) => {
  const end = t + 0.1 + charactersOf(text).length * LETTER
  const star = (at: number) => html`<span class="wp" style="${st(spr(at, 'spinIn', 0.5))}">✦</span>`
  const tubes = letters(text, t + 0.1, LETTER, 'fade', 0.3, 'linear')
  return fitted(320, 35, `✦ ${text} ✦`, [star(t), ' ', tubes, ' ', star(end)])
}

export const sparkle: Style = {
  id: 'sparkle',
  slots: {
    ar: { w: 230, h: 230, kind: 'around', pad: 14 },
    ln: { w: 310, h: 78, pref: [0.5, 0.05], minFont: 35 },
  },
  build(w, p) {
    const list = [
      w.sentence ?? '',
      w.extra || w.line || '',
      w.code ? dotted(codeTxt(w), w.offer) : (w.sentence ?? ''),
    ]
    const earlier = p.manual ? 0.3 : 0
    return wrapper('sparkle', [
      p.place(
        'ar',
        (t, _, r) =>
          html` <div class="around" style="height:${r.h / r.s}px">
            ${STARS.map(([x, y, size, delay]) => {
              const twinkle = loop('twinkle', 1.6, t + delay - earlier, 'ease-in-out', 'normal')
              const place = `left:${100 * x}%;top:${100 * y}%;width:${size}px;${st(twinkle)}`
              return html`<svg viewBox="0 0 24 24" style="${place}"><path d="${STAR}" /></svg>`
            })}
          </div>`,
        { k: 'cut', first: 0.2, delay: 0.1 },
      ),
      p.place(
        'ln',
        (_, run) =>
          html` <div class="beats">
            ${beatsOf(p, run).map(({ i, t0, t1 }) => {
              const t = t0 + wait(p, 0.3)
              return html`<div class="sign" style="${st(on(t), off(t1, p.D))}">
                ${sign(pick(list, i, p.beats.length), t)}
              </div>`
            })}
          </div>`,
        { k: 'cut', first: 0, delay: 0 },
      ),
    ])
  },
}
