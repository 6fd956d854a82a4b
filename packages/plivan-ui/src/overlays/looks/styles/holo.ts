import { CW } from '../../entry/canvas.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { uid } from '../ids.ts'
import { loop, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { needed } from '../texts.ts'

const TAG =
  'M22 0H90L112 24V140a10 10 0 0 1-10 10H10a10 10 0 0 1-10-10V24ZM56 9a6.5 6.5 0 1 0 .01 0Z'

/** The gradient of the tag's foil. `--foil` is the second colour of the layer. */
const FOIL = [
  ['0', '#FFD1F2'],
  ['.28', 'var(--foil)'],
  ['.5', '#D6FFE0'],
  ['.72', '#FFF2C2'],
  ['1', '#E2D2FF'],
]

export const holo: Style = {
  id: 'holo',
  slots: { tag: { w: 186, h: 285, pref: [0.9, 0], minFont: 15 } },
  build(w, p) {
    const price = needed(w.price, 'a price')
    const last = w.was ? w.offer : w.extra || w.offer
    const draw = (t: number) => {
      const [foil, light, shape] = [uid(), uid(), uid()]
      return html` <div class="swing" style="${st(loop('swing4', 1.8, t + 0.8))}">
        <svg class="tag" viewBox="0 0 112 150">
          <defs>
            <linearGradient id="${foil}" x1="0" y1="0" x2="1" y2="1">
              ${FOIL.map(([at, colour]) => html`<stop offset="${at}" style="stop-color:${colour}" />`)}
            </linearGradient>
            <linearGradient id="${light}">
              <stop offset="0" stop-color="#fff" stop-opacity="0" />
              <stop offset=".5" stop-color="#fff" stop-opacity=".9" />
              <stop offset="1" stop-color="#fff" stop-opacity="0" />
            </linearGradient>
            <clipPath id="${shape}"><path clip-rule="evenodd" d="${TAG}" /></clipPath>
          </defs>
          <path class="string" d="M56 15C56 2 52-12 56-26" />
          <path fill-rule="evenodd" d="${TAG}" fill="url(#${foil})" />
          <g clip-path="url(#${shape})">
            <rect
              class="light"
              x="0"
              y="-20"
              width="44"
              height="190"
              fill="url(#${light})"
              style="${st(loop('shine', 2.4, t + 0.6, 'ease-in-out', 'normal'))}"
            />
          </g>
          <circle cx="56" cy="15.5" r="8" class="eye" />
        </svg>
        <div class="in">
          <span class="now">${w.was ? 'Now' : 'Only'}</span>
          ${fitted(150, 66, price)} ${w.was && html`<s dir="auto" data-fit="162">${w.was}</s>`}
          ${last && html`<span class="last x2" dir="auto" data-fit="162">${last}</span>`}
        </div>
      </div>`
    }
    return wrapper(
      'holo',
      p.place('tag', draw, {
        k: 'swingIn',
        d: 0.9,
        first: 0.9,
        vars: (_, r) => `--r:${r.x + r.w / 2 > CW / 2 ? -9 : 8}deg`,
      }),
    )
  },
}
