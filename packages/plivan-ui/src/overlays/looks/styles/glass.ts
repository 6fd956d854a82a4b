import { appIcon } from '../app-icon.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { hasLongWord } from '../letters.ts'
import { anim, loop, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { codeTxt, needed } from '../texts.ts'

const ARROW = html` <svg
  width="19"
  height="19"
  viewBox="0 0 24 24"
  fill="none"
  stroke="currentColor"
  stroke-width="2.6"
  stroke-linecap="round"
  stroke-linejoin="round"
>
  <path d="M5 12h14M13 6l6 6-6 6" />
</svg>`

export const glass: Style = {
  id: 'glass',
  slots: {
    bar: { w: 300, h: 58, kind: 'band', pref: [0.5, 1], when: 'not-last', minFont: 18 },
    cc: { w: 250, h: 70, kind: 'band', pref: [0.5, 1], when: 'last', minFont: 15 },
  },
  build(w, p) {
    const { x, y } = p.safe
    const chip = () =>
      html` <div class="chip pane" style="left:${x}px;top:${y}px;${st(anim('fadeDown', 0.3, 0.5))}">
        ${appIcon(w.shop)}${w.shop}
      </div>`
    const bar = (t: number) =>
      html` <div class="bar pane">
        ${fitted(250, 18, needed(w.sentenceCap || w.offerCap, 'a sentence'))}
        <i class="go" style="${st(loop('nudge', 0.6, t + 1))}">${ARROW}</i>
      </div>`
    const code = (t: number) => {
      const second = codeTxt(w) || w.dates || ''
      // A long word does not fit next to the button.
      const isTall = hasLongWord(second)
      const room = isTall ? 270 : 150
      return html` <div class="code ${isTall && 'tall'} pane">
        <div>
          <b>${fitted(room, 20, needed(w.offer, 'an offer'))}</b>${fitted(room, 15, second)}
        </div>
        <span class="go" style="${st(loop('pulse', 0.7, t + 0.8))}">Shop now</span>
      </div>`
    }
    return wrapper('glass', [
      p.g && w.shop && chip(),
      p.place('bar', bar, { k: 'slideUp', d: 0.8, first: 0.6 }),
      p.place('cc', code, { k: 'slideUp', d: 0.8, delay: 0.3 }),
    ])
  },
}
