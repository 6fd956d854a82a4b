import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { anim, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { codeTxt, dotted, needed } from '../texts.ts'

export const frost: Style = {
  id: 'frost',
  slots: {},
  build(w, p) {
    const t = p.end
    const { x, y, w: width, h } = p.safe
    const details = dotted(w.offerCap, codeTxt(w))
    const rows = [
      ['shop', w.shop && fitted(width - 30, 17, w.shop)],
      ['line', fitted(width - 30, 62, needed(w.lineCap || w.offerCap, 'a line'))],
      ['price', w.price && html`${fitted(200, 40, w.price)}${w.was && html`<s>${w.was}</s>`}`],
      ['details', details && fitted(width - 30, 16, details)],
      ['button', 'Shop now'],
      ['site', w.site && fitted(width - 30, 15, w.site)],
    ] as const
    const shopLine = () => {
      const motion = st(anim('fade', 0.3, 0.6), anim('out', t, 0.3, 'ease-in', 'forwards'))
      return html`<div class="top" style="left:${x}px;top:${y}px;width:${width}px;${motion}">
        ${w.shop}
      </div>`
    }
    return wrapper('frost', [
      !p.manual && w.shop && shopLine(),
      html` <div class="pane" style="${st(anim('frost', t, 0.6, 'ease-out'))}"></div>
        <div class="card" style="left:${x + 8}px;top:${y}px;width:${width - 16}px;height:${h}px">
          ${rows.map(
            ([name, content], i) =>
              content &&
              html`<div
                class="${name}"
                style="${st(anim('fadeUp12', t + 0.45 + 0.08 * i, 0.5, 'var(--soft)'))}"
              >
                ${content}
              </div>`,
          )}
        </div>`,
    ])
  },
}
