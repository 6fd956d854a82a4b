import { type Html, html } from './html.ts'
import { off, on, st } from './motion.ts'
import type { Placement, Run } from './placement.ts'
import { needed } from './texts.ts'

/** The delay of a look. Layers placed by hand start without it. */
export const wait = ({ manual }: Placement, seconds: number) => (manual ? 0 : seconds)

export const beatsOf = ({ beats }: Placement, { i0, i1 }: Run) => beats.slice(i0, i1 + 1)

/** Picks the text for a beat. The list is spread evenly over all beats. */
export function pick(list: readonly string[], beat: number, beats: number) {
  const filled = list.filter((text) => text.trim())
  const share = beats > 1 ? beat / (beats - 1) : 0
  return needed(filled[Math.round(share * (filled.length - 1))], 'a text')
}

/** Draws one text of the list for each beat. Each text disappears at the end of its beat. */
export const perBeat =
  (p: Placement, list: readonly string[], draw: (text: string, t: number) => Html | Html[]) =>
  (_: number, run: Run) =>
    html`<div class="beats">
      ${beatsOf(p, run).map(({ i, t0, t1 }) => {
        const t = t0 + wait(p, 0.15)
        const switches = st(on(t), i < run.i1 ? off(t1, p.D) : '')
        return html`<div style="${switches}">${draw(pick(list, i, p.beats.length), t)}</div>`
      })}
    </div>`
