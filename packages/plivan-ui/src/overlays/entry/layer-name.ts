import { catalogueEntry } from './catalogue.ts'
import { PICTURE_NAME } from './design-limits.ts'
import { isPicLayer, type OverlayLayer } from './layer.ts'

/** The name of a layer as shown to the operator. */
export const layerName = (layer: OverlayLayer) =>
  isPicLayer(layer)
    ? layer.pic.name || PICTURE_NAME
    : (catalogueEntry(layer.item)?.name ?? layer.item)
