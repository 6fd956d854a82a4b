import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { catalogueEntry } from '../../overlays/entry/catalogue.ts'
import { layerName } from '../../overlays/entry/layer-name.ts'
import { isPicLayer, type OverlayLayer } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { PanelHead } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.layer

export function OverlayHead({ layer }: { layer: OverlayLayer }) {
  const name = layerName(layer)
  if (!isPicLayer(layer)) {
    return <PanelHead title={name}>{catalogueEntry(layer.item)?.source}</PanelHead>
  }
  const { src, from } = layer.pic
  return (
    <div className="flex items-center gap-3">
      <CdnImg
        src={src}
        alt=""
        drawn={44}
        className="size-11 shrink-0 rounded-sm bg-glass-2 object-contain p-1"
      />
      <PanelHead title={name}>{from === 'logo' ? COPY.logo : COPY.sticker}</PanelHead>
    </div>
  )
}
