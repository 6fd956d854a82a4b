import type { DerivedWords } from '../../kit-scripts/kit.ts'
import { type Html, html } from '../html.ts'
import { cap, said } from '../texts.ts'
import { filledIcon, icon } from './icons.ts'

/*
 * What a social app shows over a full-screen video ad. The counts are invented; only the words come
 * from the shop.
 */

const AVATAR = html`<i class="av"></i>`

const handleOf = ({ shop }: DerivedWords) =>
  (shop ?? '').toLowerCase().replaceAll(/\s/g, '') || 'shop'

const caption = ({ lineCap }: DerivedWords) =>
  lineCap ? `${lineCap}, made from one photo` : 'Made from one photo'

const button = (drawing: Html, count = '') =>
  html`<div>${drawing}${count && html`<span>${count}</span>`}</div>`

const column = (...buttons: Html[]) => html`<div class="col">${buttons}</div>`

const nav = (...icons: Parameters<typeof icon>[0][]) =>
  html`<div class="nav">${icons.map((name) => icon(name))}</div>`

const storyBar = html`<div class="pb"><i></i></div>`
const storyEnd = html`<em>${icon('more')}${icon('close')}</em>`

const KINDS: Record<string, ((w: DerivedWords) => Html) | undefined> = {
  igreels: (w) =>
    html` <div class="tp"><b>Reels</b>${icon('camera')}</div>
      ${column(
        button(icon('heart'), '12.4K'),
        button(icon('comment'), '214'),
        button(icon('send'), '1,102'),
        button(icon('more')),
        html`<i class="au"></i>`,
      )}
      <div class="bt">
        <div class="who">${AVATAR}<b>${handleOf(w)}</b><span class="fl">Follow</span></div>
        <div class="ad">Ad</div>
        <div class="cp">${caption(w)}…${' '}<span>more</span></div>
        <div class="cta">Shop now ${icon('chevron')}</div>
      </div>
      ${nav('home', 'search', 'plus', 'reels', 'user')}`,

  igstories: (w) =>
    html` ${storyBar}
      <div class="who">${AVATAR}<b>${handleOf(w)}</b>Ad${storyEnd}</div>
      <div class="cta">${icon('up')}Shop now</div>`,

  fbreels: (w) =>
    html` <div class="tp"><b>Reels</b><em>${icon('search')}${icon('user')}</em></div>
      ${column(
        button(icon('like'), '8.1K'),
        button(icon('comment'), '176'),
        button(icon('share'), '94'),
        button(icon('more')),
      )}
      <div class="bt">
        <div class="who">${AVATAR}<b>${w.shop}</b>· Follow</div>
        <div class="ad">Ad · ${icon('globe')}</div>
        <div class="cp">${caption(w)}… See more</div>
        <div class="cta">Shop now</div>
      </div>`,

  fbstories: (w) =>
    html` ${storyBar}
      <div class="who">${AVATAR}<b>${w.shop}</b>Ad${storyEnd}</div>
      <div class="cta">Shop now</div>`,

  tiktok: (w) =>
    html` <div class="tp">Following<b>For You</b>${icon('search')}</div>
      ${column(
        html`<i class="av big"></i>`,
        button(filledIcon('heart'), '48.2K'),
        button(filledIcon('comment'), '612'),
        button(filledIcon('bookmark'), '3,410'),
        button(filledIcon('share'), '1,288'),
        html`<i class="disc"></i>`,
      )}
      <div class="bt">
        <b>${w.shop}</b>
        <div class="ad">Sponsored</div>
        <div class="cp">${caption(w)} 🐾</div>
        <div class="cta">Shop now ${icon('chevron')}</div>
      </div>
      ${nav('home', 'user', 'plus', 'comment', 'user')}`,
}

/** Mock screens of the apps in which ads run. */
export const APPUI = {
  /** Returns the markup of a screen, or an empty string if the kind is unknown. */
  ui(kind: string, w: DerivedWords) {
    const screen = Object.hasOwn(KINDS, kind) ? KINDS[kind] : undefined
    return screen ? html`<div class="ui ui-${kind}">${screen(w)}</div>`.text : ''
  },

  feedHead: (w: DerivedWords) =>
    html` <div class="fbpost-h">
        ${AVATAR}
        <div><b>${w.shop}</b><span>Ad · ${icon('globe')}</span></div>
        ${icon('more')}
      </div>
      <div class="fbpost-t">${[said(w.sentenceCap), cap(w.extra ?? '')].join(' ').trim()}</div>`
      .text,

  feedFoot: (w: DerivedWords) =>
    html` <div class="fbpost-f">
        <div><span>${w.site?.toUpperCase()}</span><b>${w.lineCap}</b></div>
        <em>Shop now</em>
      </div>
      <div class="fbpost-r"><span>👍 ❤️ 1.2K</span><span>84 comments</span></div>`.text,
}
