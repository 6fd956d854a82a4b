import type { Box } from '../../overlays/entry/canvas.ts'
import { PICTURE_NATURAL_SIDE } from '../../overlays/entry/design-limits.ts'
import { pictureScaleBounds } from '../../overlays/entry/layer-scale.ts'
import {
  type LayerPicture,
  type OverlayLayer,
  PIC_ITEM,
  type PictureLayer,
} from '../../overlays/entry/layer.ts'
import { safeRect } from '../../overlays/entry/placements.ts'
import { boxesInTheWay, centredX, leastCoveredY, placeLineY } from './free-place.ts'
import { hundredths } from './layer-box.ts'
import { newLayerId } from './new-layer.ts'
import { writtenScale } from './size-layer.ts'

const LOGO_SCALE = 0.9
const STICKER_SCALE = 1.25
/** The gap between a logo and the edges of the free part of the canvas, in canvas px. */
const LOGO_INSET = 4

interface NewPicture extends LayerPicture {
  width: number
  height: number
}

/** Places a sticker where it covers the least, and the shop's logo in the top right corner. */
export function newPictureLayer(
  { width, height, ...pic }: NewPicture,
  duration: number,
  others: readonly OverlayLayer[] = [],
  area: Box = safeRect('ig_reels'),
): PictureLayer {
  const [w, h] = [width > 0 ? width : 1, height > 0 ? height : 1]
  const k = PICTURE_NATURAL_SIDE / Math.max(w, h)
  const natural = { nw: Math.max(1, hundredths(w * k)), nh: Math.max(1, hundredths(h * k)) }
  const isLogo = pic.from === 'logo'
  const { min, max } = pictureScaleBounds(natural)
  const s = writtenScale(isLogo ? LOGO_SCALE : STICKER_SCALE, min, max)
  const size = { w: natural.nw * s, h: natural.nh * s }
  const time = { start: 0, end: duration }
  const place = isLogo
    ? {
        x: Math.round(area.x + area.w - size.w - LOGO_INSET),
        y: Math.round(area.y + LOGO_INSET),
      }
    : stickerPlace(size, boxesInTheWay({ item: PIC_ITEM, ...time }, others), area)
  return { id: newLayerId(), item: PIC_ITEM, pic, ...natural, s, ...time, ...place }
}

function stickerPlace({ w, h }: Pick<Box, 'w' | 'h'>, others: readonly Box[], area: Box) {
  const x = centredX(w, area)
  return { x, y: leastCoveredY({ x, y: 0, w, h }, others, area) ?? placeLineY(h, area) }
}
