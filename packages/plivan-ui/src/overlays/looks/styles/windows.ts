import type { DerivedWords } from '../../kit-scripts/kit.ts'
import { fitted } from '../fitted.ts'
import { type Html, html, type Part } from '../html.ts'
import { hasLongWord } from '../letters.ts'
import { anim, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { cap, codeTxt, dotted, fullCap, needed, rest } from '../texts.ts'

const slug = (text: string) =>
  text
    .toLowerCase()
    .replaceAll(/[^a-z0-9]+/g, '_')
    .replaceAll(/^_+|_+$/g, '')

/** Fits a text in this look's letters, which are wide. */
const pixels = (width: number, size: number, text: string) =>
  fitted(width, size, text, text, { letter: 0.8 })

const buttons = (...names: string[]) =>
  html`<div class="buttons">${names.map((name) => html`<span>${name}</span>`)}</div>`

const pop = (t: number) => anim('winPop', t, 0.14, 'ease-out')

/** Draws a window. `place` is the CSS for its position and size. */
const opened = (title: string, body: Part, t: number, place = '', more: Part = '') =>
  html` <div class="win" style="${place}${st(pop(t))}">
    <div class="bar"><i></i><span>${title}</span></div>
    <div class="body">${body}</div>
    ${more}
  </div>`

function openedInTurn(w: DerivedWords, t: number) {
  const offer = fullCap(w)
  const code = codeTxt(w, '')
  const more = rest(w)
  const room = hasLongWord(code) ? 240 : 170
  return html` <div class="desk">
    ${opened(
      `${slug(w.eventShort) || 'sale'}.exe`,
      html`${pixels(170, 34, offer)}${more && html`<div class="x2">${pixels(186, 16, more)}</div>`}${buttons('OK')}`,
      t,
      'width:212px;',
    )}
    ${opened(
      'question',
      html`${pixels(178, 16, `${cap(w.extra ?? '') || 'Free shipping'}?`)}${buttons('Yes', 'Yes')}`,
      t + 0.85,
      'margin:-34px 0 0 104px;width:204px;',
    )}
    ${opened(
      code ? 'code.txt' : 'dates.txt',
      code
        ? html`Your code${pixels(room, 27, code)}${buttons('Copy')}`
        : html`When${pixels(170, 20, w.dates || 'Today')}`,
      t + 1.7,
      `margin:-10px 0 0 20px;width:${room + 26}px;`,
    )}
  </div>`
}

const CURSOR = html` <svg width="22" height="30" viewBox="0 0 11 15" shape-rendering="crispEdges">
  <path
    d="M0 0v12h1v-1h1v-1h1v1h1v2h1v2h2v-2H6v-2H5V9h4V8H8V7H7V6H6V5H5V4H4V3H3V2H2V1H1V0Z"
    fill="#16302f"
  />
  <path d="M1 2v8h1V9h1V8h1v1h1v2h1v2h0V9H5V8h2V7H6V6H5V5H4V4H3V3H2V2Z" fill="#fff" />
</svg>`

const order = (w: DerivedWords) => (t: number) => {
  const was = w.was && html`${' '}<s><bdi>${w.was}</bdi></s>`
  const offer = w.offer && html`${w.price && ' · '}<bdi>${w.offer}</bdi>`
  const body = html` ${pixels(206, 18, needed(w.lineCap || w.price, 'a line'))}
    <div class="price" data-fit="204"><bdi>${w.price}</bdi>${was}${offer}</div>
    ${buttons('Later', 'Buy')}`
  const moves = anim('curMove', t + 0.6, 0.9, 'var(--soft)')
  const clicks = anim('curClick', t + 1.65, 0.16, 'ease-in-out', 'none')
  return html` ${opened('order.exe', body, t, 'width:230px;')}
    <div class="cursor" style="${st(moves, clicks)}">${CURSOR}</div>`
}

/** A window that frames the product without covering it. */
const frame = (w: DerivedWords) => (t: number, _: unknown, r: { h: number; s: number }) => {
  const status: Html = html`<div class="status" dir="auto">${dotted(w.offerCap, w.price)}</div>`
  return opened(`${slug(w.line ?? '') || 'picture'}.jpg`, '', t, `height:${r.h / r.s}px;`, status)
}

export const windowsStyle: Style = {
  id: 'windows',
  slots: {
    cl: { w: 312, h: 270, pref: [0.5, 0.8], when: 'not-last', minFont: 15 },
    fr: { w: 300, h: 340, kind: 'around', when: 'not-last', pad: 26, minFont: 15 },
    ord: { w: 234, h: 140, pref: [0.5, 0.5], when: 'last', minFont: 15 },
  },
  build: (w, p) =>
    wrapper('windows', [
      p.place('fr', frame(w), { k: 'cut', delay: 0.15 }),
      p.place('cl', (t) => openedInTurn(w, t), { k: 'cut', first: 0.5 }),
      p.place('ord', order(w), { k: 'cut', delay: 0.5 }),
    ]),
}
