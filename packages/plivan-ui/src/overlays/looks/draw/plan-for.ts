import { clamp } from '../../../lib/clamp.ts'
import type { PlacedRect, Plan } from '../../engine/plan-record.ts'
import { LEAD, STILL } from '../../engine/tables.ts'
import { CH, CW } from '../../entry/canvas.ts'
import type { OverlayLayer } from '../../entry/layer.ts'
import { safeRect } from '../../entry/placements.ts'
import type { itemOf } from './items.ts'

type Item = ReturnType<typeof itemOf>

/** The plan for a single layer, which keeps the position that the operator gave it. */
export function planFor(item: Item, layer: OverlayLayer, duration: number): Plan {
  const box = boxOf(item, layer)
  const slots: Plan['slots'] = Object.fromEntries(
    Object.keys(item.st.slots).map((slot) => [slot, [slot === item.slot ? box : null]]),
  )
  if (item.id === 'marker') slots['txt'] = [besideRing(box)]
  const safe = safeRect('ig_reels')
  const t0 = layer.start - LEAD
  return {
    beats: [{ t0, t1: duration, i: 0, last: true, cut: false }],
    D: duration,
    end: t0,
    safe: item.kind === 'full' ? safe : { ...safe, x: box.x, y: box.y, w: box.w, h: box.h },
    infos: [{ product: item.kind === 'box' ? box : null, faces: null }],
    slots,
    measuring: false,
    g: item.g,
    manual: true,
    rests: 'still' in layer && layer.still === STILL.REST,
    defs: item.st.slots,
  }
}

function boxOf({ kind }: Item, layer: OverlayLayer): PlacedRect {
  if (kind === 'piece' && 'nw' in layer) {
    const { x, y, nw, nh, s } = layer
    return { x, y, w: nw * s, h: nh * s, s }
  }
  if (kind === 'box' && 'w' in layer)
    return { x: layer.x, y: layer.y, w: layer.w, h: layer.h, s: 1 }
  return { x: 0, y: 0, w: CW, h: CH, s: 1 }
}

const TEXT = { w: 168, h: 40 }

/** The position of the words: above the ring, with room for the arrow. */
const besideRing = ({ x, y, w }: PlacedRect): PlacedRect => ({
  x: clamp(x + w - 0.7 * TEXT.w, 4, CW - TEXT.w - 4),
  y: Math.max(8, y - 100),
  ...TEXT,
  s: 1,
})
