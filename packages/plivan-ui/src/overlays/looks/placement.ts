import type { Beat, PlacedRect, Plan } from '../engine/plan-record.ts'
import { type Html, html } from './html.ts'
import { off, on, spr, st } from './motion.ts'

/** Consecutive beats in which a piece keeps its position. */
export interface Run {
  i0: number
  i1: number
  t0: number
  t1: number
  /** The position in the first of these beats. */
  r: PlacedRect
  cut: boolean
}

interface PlaceOptions {
  /** The entrance: `cut` shows the piece immediately, any other value names the keyframes. */
  k?: string
  /** The length of the entrance, in seconds. */
  d?: number
  /** The delay of an entrance in the first beat, in seconds. */
  first?: number
  /** The delay of an entrance in a later beat, in seconds. */
  delay?: number
  cls?: string
  vars?: (run: Run, r: PlacedRect) => string
}

type Draw = (t0: number, run: Run, r: PlacedRect) => Html

export type Placement = ReturnType<typeof api>

/** The plan as styles see it, whether it was made for a video or for one layer in the editor. */
export function api(plan: Plan) {
  const { beats, D, end, safe, g = true, manual = false, rests = false, measuring, infos } = plan
  const pos = (slot: string, beat: number) => plan.slots[slot]?.[beat] ?? null
  const runs = (slot: string) => runsOf(beats, (beat) => pos(slot, beat))

  function place(slot: string, draw: Draw, options: PlaceOptions = {}) {
    const { k = 'spr', d = 0.7, first = 0.35, delay = 0.06, cls, vars } = options
    return runs(slot).map((run) => {
      const { i0, i1, r } = run
      const t0 = manual ? run.t0 : run.t0 + (i0 === 0 ? first : delay)
      const enters = k === 'cut' ? on(t0) : spr(t0, k, d)
      const leaves = off(i1 === beats.length - 1 ? null : run.t1, D)
      const style = [...boxStyles(r, measuring), vars?.(run, r), st(enters, leaves)]
      return html`<div
        class="${[...classesOf(r), cls].filter(Boolean).join(' ')}"
        data-slot="${slot}"
        data-beat="${i0}"
        style="${style.filter(Boolean).join(';')}"
      >
        ${draw(t0, run, r)}
      </div>`
    })
  }

  return {
    beats,
    D,
    end,
    safe,
    g,
    manual,
    rests,
    measuring,
    pos,
    product: (beat: number) => infos[beat]?.product ?? null,
    face: (beat: number) => infos[beat]?.faces ?? null,
    runs,
    place,
  }
}

const MOVED = 10
const RESIZED = 0.05

function runsOf(beats: readonly Beat[], pos: (beat: number) => PlacedRect | null) {
  const runs: Run[] = []
  for (const { i, t0, t1, cut } of beats) {
    const r = pos(i)
    const latest = runs.at(-1)
    if (!r) continue
    if (latest?.i1 === i - 1 && staysPut(latest.r, r)) Object.assign(latest, { i1: i, t1 })
    else runs.push({ i0: i, i1: i, t0, t1, r, cut })
  }
  return runs
}

const staysPut = (from: PlacedRect, to: PlacedRect) =>
  Math.abs(to.x - from.x) < MOVED &&
  Math.abs(to.y - from.y) < MOVED &&
  Math.abs(to.s - from.s) < RESIZED &&
  Boolean(to.lite) === Boolean(from.lite)

const classesOf = ({ dark, shade, lite }: PlacedRect) => [
  'pl',
  dark && 'dk',
  shade && 'sh',
  lite && 'lite',
]

/**
 * The style sheet scales a piece around its centre. These styles make the scaled piece cover its
 * box.
 */
function boxStyles({ x, y, w, h, s }: PlacedRect, measuring: boolean) {
  const width = w / s
  return [
    `left:${(x - (width - w) / 2).toFixed(1)}px`,
    `top:${(y - (h / s - h) / 2).toFixed(1)}px`,
    !measuring && `width:${width.toFixed(1)}px`,
    `--s:${s}`,
  ]
}
