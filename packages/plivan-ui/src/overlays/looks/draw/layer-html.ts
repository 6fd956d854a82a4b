import { STILL } from '../../engine/tables.ts'
import { isPicLayer, type OverlayLayer, type PictureLayer } from '../../entry/layer.ts'
import { bindAllFigures } from '../figures.ts'
import { html } from '../html.ts'
import { nameIdsAfter } from '../ids.ts'
import { api } from '../placement.ts'
import { bandVars } from './band.ts'
import { safeColour } from './colour.ts'
import { derive } from './derive.ts'
import { itemOf } from './items.ts'
import { planFor } from './plan-for.ts'

/** Draws one layer. Throws if the look does not exist or a required word is missing. */
export function layerHTML(layer: OverlayLayer, duration: number) {
  if (isPicLayer(layer)) return pictureHTML(layer, duration)
  const item = itemOf(layer.item)
  nameIdsAfter(layer.id)
  const words = bindAllFigures(('words' in layer && layer.words) || {})
  const drawn = item.st.build(derive(words), api(planFor(item, layer, duration)))
  const held = heldAt(layer)
  const still = held === null ? '' : ` data-still="${held.toFixed(3)}"`
  const colours = 'k1' in layer ? `--k1:${safeColour(layer.k1)};--k2:${safeColour(layer.k2)};` : ''
  const band = item.st.id === 'band' ? bandVars(layer, item.slot ?? '', duration) : ''
  const halo = 'halo' in layer && layer.halo && ' halo'
  const frame = html`<div class="layer${halo}" data-id="${layer.id}"`.text
  return `${frame}${still} style="${colours}${band}animation:${layerShown(layer, duration)}">${drawn}</div>`
}

const AHEAD = 0.00075
const TO_THE_END = 0.02

/** The animations that show a layer from the first frame at or after its start until its end. */
function layerShown({ start, end }: OverlayLayer, duration: number) {
  const on = `lay-on .0005s linear ${(start - AHEAD).toFixed(5)}s both`
  if (duration - end <= TO_THE_END) return on
  return `${on}, lay-off .0005s linear ${(end - AHEAD).toFixed(5)}s forwards`
}

/** The second of the video at which a layer is frozen, or null if it moves. */
const heldAt = (layer: OverlayLayer) =>
  'still' in layer && typeof layer.still === 'number' && layer.still >= 0
    ? layer.start + Math.min(layer.still, STILL.REST)
    : null

function pictureHTML(layer: PictureLayer, duration: number) {
  const { id, x, y, nw, nh, s, pic } = layer
  const place = [
    ['left', x],
    ['top', y],
    ['width', nw * s],
    ['height', nh * s],
  ] as const
  const style = place.map(([side, value]) => `${side}:${value.toFixed(3)}px`).join(';')
  return html` <div class="layer" data-id="${id}" style="animation:${layerShown(layer, duration)}">
    <div class="ov-pic" style="${style}"><img src="${pic.src}" alt="" draggable="false" /></div>
  </div>`.text
}
