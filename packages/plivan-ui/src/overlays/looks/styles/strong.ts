import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { anim, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { codeTxt, fullTxt, rest } from '../texts.ts'

export const strong: Style = {
  id: 'strong',
  slots: { blk: { w: 318, h: 156, pref: [0, 0.08], minFont: 22 } },
  build(w, p) {
    const boxes = [
      ['y', 60, fullTxt(w)],
      ['k x2', 25, rest(w).toUpperCase()],
      ['w', 22, codeTxt(w, 'CODE ')],
    ] as const
    const draw = (t: number) =>
      boxes
        .filter(([, , text]) => text)
        .map(
          ([cls, size, text], i) =>
            html`<div class="box ${cls}" style="${st(anim('wipeR', t + 0.15 * i, 0.35))}">
              ${fitted(290, size, text)}
            </div>`,
        )
    return wrapper(
      'strong',
      p.place('blk', (t) => html`${draw(t)}`, { k: 'cut' }),
    )
  },
}
