import type { SlotDefinition } from '../../engine/plan-record.ts'
import { BAND } from '../../engine/tables.ts'
import { CW } from '../../entry/canvas.ts'
import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { type Style, wrapper } from '../style.ts'

/** The looks of a band, with their heights. */
const BAND_LOOKS = {
  sale: 150,
  outline: 140,
  yellow: 62,
  red: 56,
  black: 52,
  cross: 96,
  top: 40,
  bottom: 40,
}

const BAND_REPEATS = BAND.REPEATS

const STEP = (-100 / BAND_REPEATS).toFixed(4)

const strip = (text: string, cls = '') =>
  html` <div class="strip ${cls}">
    ${
      text.trim() &&
      html`<div class="trk" style="--u:${STEP}%">
        ${Array.from({ length: BAND_REPEATS }, () => html`<span dir="auto">${text}<i>·</i></span>`)}
      </div>`
    }
  </div>`

const slot = (h: number): SlotDefinition => ({
  w: CW,
  h,
  kind: 'band',
  pref: [0.5, 0.5],
  minFont: 17,
})

export const band: Style = {
  id: 'band',
  slots: Object.fromEntries(Object.entries(BAND_LOOKS).map(([look, h]) => [look, slot(h)])),
  build: (w, p) =>
    wrapper('band', [
      html`<div class="dim"></div>`,
      Object.keys(BAND_LOOKS).map((look) =>
        p.place(
          look,
          (_, __, { s }) =>
            html` <div class="band" style="--bw:${(CW / s).toFixed(3)}px">
              ${w.small?.trim() && html`<div class="small">${fitted(330, 25, w.small)}</div>`}
              ${look === 'cross' ? html`<div class="cross">${strip(w.band ?? '', 'back')}${strip(w.band ?? '')}</div>` : strip(w.band ?? '')}
              ${w.btn?.trim() && html`<div class="btn">${fitted(290, 17, w.btn)}</div>`}
            </div>`,
          { k: 'cut', first: 0, delay: 0, cls: `is-${look}` },
        ),
      ),
    ]),
}
