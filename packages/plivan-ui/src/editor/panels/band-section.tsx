import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { Segmented } from '../../kit/fields/segmented.tsx'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { BAND_PLACES, bandPlace, bandPlaced } from '../layers/band-place.ts'
import { isBand } from '../layers/layer-box.ts'
import { Section } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.band

interface BandSectionProps {
  layer: OverlayLayer
  crop: LibraryTextCrop | null
  onCommit: (layer: OverlayLayer) => void
}

/** The three places for a band, clear of the buttons that Instagram shows over the video. */
export const BandSection = ({ layer, crop, onCommit }: BandSectionProps) =>
  isBand(layer) && (
    <Section title={COPY.title}>
      <Segmented
        size="sm"
        aria-label={COPY.title}
        value={bandPlace(layer, crop) ?? ''}
        onValueChange={(value) => {
          const place = BAND_PLACES.find((known) => known === value)
          if (place) onCommit(bandPlaced(layer, place, crop))
        }}
        options={BAND_PLACES.map((value) => ({ value, label: COPY.places[value] }))}
        className="w-full [&>*]:flex-1"
      />
    </Section>
  )
