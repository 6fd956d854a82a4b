import { SAME } from '../../kit/player/clips.ts'
import { thousandths } from '../../kit/player/clips.ts'
import { clamp } from '../../lib/clamp.ts'

/** The minimum distance between two labels, in px. */
const LABEL_ROOM = 100

/** In seconds. */
const STEPS = [
  { tick: 0.1, label: 0.5 },
  { tick: 0.25, label: 1 },
  { tick: 0.5, label: 2 },
  { tick: 1, label: 5 },
  { tick: 2, label: 10 },
  { tick: 5, label: 30 },
  { tick: 10, label: 60 },
]
const LONGEST = { tick: 60, label: 300 }

const rulerStep = (pps: number) => STEPS.find(({ label }) => label * pps >= LABEL_ROOM) ?? LONGEST

export interface Tick {
  /** In seconds. */
  at: number
  labelled: boolean
}

/** The ruler's marks for a film of this length. `pps` is the number of px per second. */
export function ticksOf(seconds: number, pps: number): Tick[] {
  if (!(seconds > 0 && pps > 0)) return []
  const { tick, label } = rulerStep(pps)
  const step = Math.round(tick * 1000)
  const each = Math.round(label / tick)
  const count = Math.floor(((seconds + SAME) * 1000) / step) + 1
  return Array.from({ length: count }, (_, i) => ({
    at: (i * step) / 1000,
    labelled: i % each === 0,
  }))
}

const KEY_STEP = 0.1
const KEY_STEP_SHIFT = 1

const WAYS: Partial<Record<string, 1 | -1>> = {
  ArrowLeft: -1,
  ArrowDown: -1,
  ArrowRight: 1,
  ArrowUp: 1,
}

type Press = Pick<KeyboardEvent, 'key' | 'shiftKey'>

/** The time to which a key moves the playhead; null for any other key. */
export function rulerKey({ key, shiftKey }: Press, time: number, duration: number) {
  if (key === 'Home') return 0
  if (key === 'End') return duration
  const way = WAYS[key]
  if (!way) return null
  const step = shiftKey ? KEY_STEP_SHIFT : KEY_STEP
  return clamp(thousandths(time + way * step), 0, duration)
}
