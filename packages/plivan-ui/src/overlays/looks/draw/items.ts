import type { KitItem } from '../../kit-scripts/kit.ts'
import type { Style } from '../style.ts'
import { STYLES } from '../styles.ts'

interface Item extends KitItem {
  st: Style
}

/** All looks for layers: usually one for each slot of a style. */
export const items: readonly Item[] = STYLES.flatMap(itemsOf)

const byId = new Map(items.map((item) => [item.id, item]))

export function itemOf(id: string) {
  const item = byId.get(id)
  if (!item) throw new Error(`unknown overlay ${id}`)
  return item
}

function itemsOf(st: Style): Item[] {
  const slots = Object.entries(st.slots)
  const whole: Item = { id: st.id, st, kind: 'full', g: true }
  if (st.id === 'marker') return [{ id: st.id, st, slot: 'loop', kind: 'box', g: false }]
  if (st.id === 'frost') return [whole]
  if (st.id === 'stack')
    return [whole, { id: 'stack.lab', st, slot: 'lab', kind: 'piece', g: false }]
  return slots.map(([slot, { kind }], index) => ({
    id: slots.length === 1 ? st.id : `${st.id}.${slot}`,
    st,
    slot,
    kind: kind === 'around' ? 'box' : 'piece',
    g: index === 0 && st.id !== 'glass',
  }))
}
