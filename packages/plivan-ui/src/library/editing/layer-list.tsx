import type { LibraryTextCrop, LibraryTextEdits } from '@plivan/contract/records/library-text.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { ReactNode } from 'react'
import { SideSection } from '../../kit/layout/view-frame.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { clipsDuration } from '../../kit/player/clips.ts'
import { CH, CW } from '../../overlays/entry/canvas.ts'
import { catalogueEntry } from '../../overlays/entry/catalogue.ts'
import { cropAspect } from '../../overlays/entry/crop-shape.ts'
import { cropWindow } from '../../overlays/entry/crop-window.ts'
import { CAPTION_STYLE_NAMES } from '../../overlays/entry/design-limits.ts'
import { layerName } from '../../overlays/entry/layer-name.ts'
import { isPicLayer, type OverlayLayer } from '../../overlays/entry/layer.ts'
import { readLayers } from '../entry/read-layers.ts'
import { EDITING_COPY as COPY } from './editing-copy.ts'

interface LayerListProps extends Pick<LibraryItem, 'media' | 'textVersion'> {
  /** What was edited. A picture on which something moves is saved as a video. */
  original?: LibraryItem['media'] | undefined
  /** Whether the editor can open the item again. */
  editable?: boolean
}

/** Lists the changes made to a video or a picture in the editor. */
export function LayerList({
  media,
  textVersion,
  original = media,
  editable = false,
}: LayerListProps) {
  const layers = readLayers(textVersion?.layers)
  const facts = editFacts(textVersion?.edits ?? null, original)
  return (
    layers.length + facts.length > 0 && (
      <SideSection title={COPY.onIt[media]}>
        <ul className="flex flex-col">
          {facts.map(({ icon, name, figures }) => (
            <Row key={icon} mark={<Icon name={icon} size={16} />} figures={figures}>
              {name}
            </Row>
          ))}
          {layers.map((layer) => (
            <Row
              key={layer.id}
              mark={<LayerMark layer={layer} />}
              figures={media === 'video' && COPY.span(layer.start, layer.end)}
            >
              {layerName(layer)}
            </Row>
          ))}
        </ul>
        {editable && <p className="text-12 text-ink-3">{COPY.editNote}</p>}
      </SideSection>
    )
  )
}

interface EditFact {
  icon: IconName
  name: string
  figures: string
}

function editFacts(edits: LibraryTextEdits | null, original: LibraryItem['media']): EditFact[] {
  if (!edits) return []
  const { clips, crop, caps } = edits
  const cut = COPY.parts(clips.length, clipsDuration(clips))
  // A picture is always saved with one part and a crop, even if neither was changed.
  const facts: EditFact[] =
    original === 'video' ? [{ icon: 'scissors', name: COPY.cut, figures: cut }] : []
  if (crop && (original === 'video' || !showsWholePicture(crop))) {
    const { w, h } = cropWindow(crop)
    facts.push({ icon: 'crop', name: COPY.crop, figures: COPY.cropped(cropAspect(crop), w, h) })
  }
  if (caps?.lines.length) {
    const name = COPY.captions(CAPTION_STYLE_NAMES[caps.style])
    facts.push({ icon: 'message', name, figures: COPY.lines(caps.lines.length) })
  }
  return facts
}

/** A whole picture lies in the middle of the canvas and reaches two opposite sides. */
const showsWholePicture = ({ r, x, y, w, h }: LibraryTextCrop) =>
  r === 'free' && (x === 0 || y === 0) && w === CW - 2 * x && h === CH - 2 * y

interface RowProps {
  mark: ReactNode
  figures: ReactNode
  children: ReactNode
}

const Row = ({ mark, figures, children }: RowProps) => (
  <li className="flex h-9 items-center gap-2.5 text-13">
    <span className="flex w-5.5 shrink-0 justify-center gap-0.5 text-ink-3">{mark}</span>
    <span className="min-w-0 flex-1 truncate text-ink-1">{children}</span>
    <span className="shrink-0 text-12 text-ink-3 tabular-nums">{figures}</span>
  </li>
)

function LayerMark({ layer }: { layer: OverlayLayer }) {
  if (isPicLayer(layer)) {
    return <CdnImg src={layer.pic.src} alt="" drawn={22} className="size-5.5 object-contain" />
  }
  const look = catalogueEntry(layer.item)
  return (
    'k1' in layer && (
      <>
        <ColourDot colour={layer.k1} name={look?.k1.name} />
        <ColourDot colour={layer.k2} name={look?.k2.name} />
      </>
    )
  )
}

const ColourDot = ({ colour, name }: { colour: string; name: string | undefined }) => (
  <span
    role="img"
    aria-label={COPY.colour(name, colour)}
    title={COPY.colour(name, colour)}
    className="size-2.5 rounded-pill shadow-edge-strong"
    style={{ background: colour }}
  />
)
