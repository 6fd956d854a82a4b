import { pictureAddress } from '@plivan/contract/picture-address.ts'
import { z } from 'zod'
import { catalogueEntry } from '../../overlays/entry/catalogue.ts'
import { COLOUR } from '../../overlays/entry/colour.ts'
import type { LayerKind, OverlayLayer } from '../../overlays/entry/layer.ts'
import { PIC_ITEM } from '../../overlays/entry/layer.ts'

const IdSchema = z.string().regex(/^[\w-]{1,64}$/)
const ColourSchema = z.string().regex(COLOUR)
const NumberSchema = z.number()
const PlaceSchema = { x: NumberSchema, y: NumberSchema }
const ScaledSchema = { ...PlaceSchema, nw: NumberSchema, nh: NumberSchema, s: NumberSchema }

const LayerSchema = z.looseObject({
  id: IdSchema,
  item: z.string(),
  start: NumberSchema,
  end: NumberSchema,
})
const TextLayerSchema = LayerSchema.extend({ k1: ColourSchema, k2: ColourSchema })

/** The fields that each kind of layer needs to be placed. */
const PLACED_BY = {
  piece: TextLayerSchema.extend({ ...ScaledSchema, minFont: NumberSchema }),
  box: TextLayerSchema.extend({ ...PlaceSchema, w: NumberSchema, h: NumberSchema }),
  full: TextLayerSchema,
} satisfies Record<LayerKind, z.ZodType>

const PictureLayerSchema = LayerSchema.extend({
  ...ScaledSchema,
  pic: z.looseObject({ src: z.string().refine((src) => pictureAddress(src) !== null) }),
})

/** Whether the editor can draw this layer, which comes from storage or from another page. */
export function drawable(raw: unknown): raw is OverlayLayer {
  const item = LayerSchema.safeParse(raw).data?.item
  if (item === PIC_ITEM) return PictureLayerSchema.safeParse(raw).success
  const kind = item && catalogueEntry(item)?.kind
  return kind ? PLACED_BY[kind].safeParse(raw).success : false
}

export const readLayers = (raw: unknown) => (Array.isArray(raw) ? raw.filter(drawable) : [])
