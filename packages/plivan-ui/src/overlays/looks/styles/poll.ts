import { fitted } from '../fitted.ts'
import { type Html, html } from '../html.ts'
import { anim, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { fullCap, needed } from '../texts.ts'

const LINK = html` <svg
  width="21"
  height="21"
  viewBox="0 0 24 24"
  fill="none"
  stroke="#0095F6"
  stroke-width="2.6"
  stroke-linecap="round"
>
  <path
    d="M10 14a4.5 4.5 0 0 0 6.4 0l3-3A4.5 4.5 0 0 0 13 4.6l-1 1M14 10a4.5 4.5 0 0 0-6.4 0l-3 3A4.5 4.5 0 0 0 11 19.4l1-1"
  />
</svg>`

const answer = (text: string, share: number, t: number) =>
  html` <div class="answer">
    <i style="width:${share}%;${st(anim(`barTo${share}`, t + 1.4, 1.1, 'var(--soft)'))}"></i>
    <span>${text}</span>
    <span style="${st(anim('fade', t + 2, 0.4))}">${share}%</span>
  </div>`

const sticker = (content: Html) => html`<div class="sticker">${content}</div>`

export const pollStyle: Style = {
  id: 'poll',
  slots: {
    poll: { w: 288, h: 176, pref: [0.5, 0.1], when: 'not-last', minFont: 17 },
    link: { w: 210, h: 46, pref: [0.2, 0.7], when: 'last', minFont: 20 },
    men: { w: 170, h: 46, pref: [0.8, 0.8], when: 'last', minFont: 20 },
  },
  build(w, p) {
    const poll = (t: number) =>
      html` <div class="card">
        <span class="question" data-fit="258"><bdi>${fullCap(w)}</bdi>. Gift it or keep it?</span>
        ${answer('Gift it 🎁', 72, t)}${answer('Keep it', 28, t)}
      </div>`
    const link = () => sticker(html`${LINK}${fitted(260, 20, needed(w.site, 'a website'))}`)
    const mention = () => {
      const shop = needed(w.shop, 'the shop’s name').toLowerCase().replaceAll(/\s/g, '')
      return sticker(fitted(280, 20, `@${shop}`))
    }
    return wrapper('poll', [
      p.place('poll', poll),
      p.place('link', link),
      p.place('men', mention, { delay: 0.5 }),
    ])
  },
}
