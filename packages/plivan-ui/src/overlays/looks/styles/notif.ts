import type { DerivedWords } from '../../kit-scripts/kit.ts'
import { appIcon } from '../app-icon.ts'
import { html } from '../html.ts'
import { anim, spr, st } from '../motion.ts'
import type { Placement, Run } from '../placement.ts'
import { type Style, wrapper } from '../style.ts'
import { cap, codeTxt, dotted, fullCap, needed, said } from '../texts.ts'

const banner = (w: DerivedWords, title: string, body: string) =>
  html` ${appIcon(w.shop)}
    <span class="head"><bdi class="from">${w.shop}</bdi><span>now</span></span>
    <b dir="auto" data-fit="244">${title}</b>
    ${body && html`<p dir="auto" data-fit="244">${body}</p>`}`

const offerBanner = (w: DerivedWords) =>
  banner(
    w,
    `${w.eventCap || 'Today'}: ${needed(w.offer, 'an offer')}`,
    [said(w.sentenceCap), cap(w.extra ?? '')].join(' ').trim(),
  )

const codeBanner = (w: DerivedWords) => {
  const code = codeTxt(w, 'Your code: ')
  const title = code || [w.lineCap, w.price].filter(Boolean).join(', ')
  return banner(w, title, dotted(code ? 'Use it at checkout' : 'Order today', w.dates))
}

/** A second message pushes the first one back when the second beat begins. */
const banners =
  (w: DerivedWords, { beats }: Placement) =>
  (t: number, { i0, i1 }: Run) => {
    const second = beats.length > 2 && i0 < 2 && i1 >= 1 ? beats[1] : undefined
    const back = second ? anim('stackBack', second.t0, 0.5, 'var(--soft)', 'forwards') : ''
    return html` <div class="beats">
      <div style="${st(back)}">
        <div class="banner" style="${st(spr(t, 'slideDown', 0.8))}">
          ${i0 > 0 ? codeBanner(w) : offerBanner(w)}
        </div>
      </div>
      ${second && html`<div class="banner" style="${st(spr(second.t0, 'slideDown', 0.8))}">${codeBanner(w)}</div>`}
    </div>`
  }

export const notif: Style = {
  id: 'notif',
  slots: {
    bn: { w: 326, h: 86, kind: 'band', pref: [0.5, 0], when: 'not-last', minFont: 14 },
    al: { w: 270, h: 122, pref: [0.5, 0.6], when: 'last', minFont: 15 },
  },
  build(w, p) {
    const alert = () =>
      html` <div class="alert">
        <b data-fit="270"><bdi>${fullCap(w)}</bdi>${' '}ends soon</b>
        ${w.lineCap && html`<p data-fit="270"><bdi>${w.lineCap}</bdi>${w.price && html`${' '}from${' '}<bdi>${w.price}</bdi>`}</p>`}
        <div class="buttons"><span>Later</span><span>Shop now</span></div>
      </div>`
    return wrapper('notif', [
      p.place('bn', banners(w, p), { k: 'cut', first: 0.5 }),
      p.place('al', alert, { k: 'alertIn', d: 0.6, delay: 0.4 }),
    ])
  },
}
