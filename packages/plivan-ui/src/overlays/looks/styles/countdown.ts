import { fitted } from '../fitted.ts'
import { html } from '../html.ts'
import { loop, st } from '../motion.ts'
import { type Style, wrapper } from '../style.ts'
import { needed } from '../texts.ts'

/**
 * A column of digits that advances every `step` seconds and starts `phase` seconds into the loop.
 * It runs on the video's time, so that the clock is right whenever the card appears.
 */
const tick = (digits: string, step: number, phase: number) => {
  const period = step * digits.length
  const roll = st(
    loop(`tick${digits.length}`, period, -phase, `var(--tick${digits.length})`, 'normal'),
  )
  return html` <b
    ><span class="roll" style="${roll}"
      >${Array.from(digits + digits.charAt(0), (digit) => html`<i>${digit}</i>`)}</span
    ></b
  >`
}

const GROUPS = [
  ['days', html`<b>0</b><b>2</b>`],
  ['hours', html`<b>1</b><b>4</b>`],
  ['minutes', html`<b>3</b><b>7</b>`],
  ['seconds', html`${tick('432105', 10, 7)}${tick('2109876543', 1, 0)}`],
] as const

const GROUPS_HTML = GROUPS.map(
  ([unit, digits], n) =>
    html`${n > 0 && html`<span class="colon">:</span>`}
      <div><span class="digits">${digits}</span>${unit}</div>`,
)

export const countdown: Style = {
  id: 'countdown',
  slots: { card: { w: 304, h: 124, pref: [0.5, 0.05], minFont: 14 } },
  build(w, p) {
    const event = needed(w.event || w.offerCap, 'an event')
    const title = fitted(272, 17, `${event} ends in`, html`<bdi>${event}</bdi>${' '}ends in`)
    const draw = () =>
      html` <div class="card">
        ${title}
        <div class="clock">${GROUPS_HTML}</div>
      </div>`
    return wrapper('countdown', p.place('card', draw))
  },
}
