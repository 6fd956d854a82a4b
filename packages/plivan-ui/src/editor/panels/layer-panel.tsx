import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import type { LayerCommands } from '../state/layer-commands.ts'
import { BandSection } from './band-section.tsx'
import { ColoursSection } from './colours-section.tsx'
import { OverlayHead } from './layer-head.tsx'
import { OrderSection } from './order-section.tsx'
import { SizeSection } from './size-section.tsx'
import { StillSection } from './still-section.tsx'
import { TimeSection } from './time-section.tsx'
import { WordsSection } from './words-section.tsx'

interface LayerPanelProps {
  /** The layer on screen, including an unfinished gesture. */
  layer: OverlayLayer
  committed: OverlayLayer
  /** The part of the video that is kept. */
  crop: LibraryTextCrop | null
  duration: number
  ready: boolean
  /** True when editing a still picture, on which every layer is always visible. */
  picture: boolean
  atFront: boolean
  atBack: boolean
  /** True if a copy was refused because the video has the maximum number of overlays. */
  full: boolean
  commands: LayerCommands
  onDraft: (layer: OverlayLayer | null) => void
  onDuplicate: () => void
  onRemove: () => void
  onDone: () => void
}

/** The panel with all settings of the selected overlay. */
export function LayerPanel({
  layer,
  committed,
  crop,
  duration,
  ready,
  picture,
  atFront,
  atBack,
  full,
  commands,
  onDraft,
  onDuplicate,
  onRemove,
  onDone,
}: LayerPanelProps) {
  return (
    <>
      <OverlayHead layer={committed} />
      {'k1' in committed && (
        <WordsSection layer={committed} ready={ready} onWord={commands.word} onDone={onDone} />
      )}
      <ColoursSection
        layer={committed}
        onColour={commands.colour}
        onReset={commands.ownColours}
        onDone={onDone}
      />
      <SizeSection
        layer={layer}
        committed={committed}
        onDraft={onDraft}
        onCommit={(sized) => {
          onDraft(null)
          if (sized !== committed) commands.change(sized, 'resize')
        }}
      />
      <BandSection
        layer={committed}
        crop={crop}
        onCommit={(placed) => commands.change(placed, 'move')}
      />
      {picture ? (
        <StillSection
          layer={committed}
          duration={duration}
          onChange={(held, merge) => commands.change(held, 'still', merge)}
          onDone={onDone}
          onLook={commands.look}
        />
      ) : (
        <TimeSection layer={committed} onTime={commands.time} onDone={onDone} />
      )}
      <OrderSection
        atFront={atFront}
        atBack={atBack}
        full={full}
        onForward={commands.forward}
        onBack={commands.back}
        onDuplicate={onDuplicate}
        onRemove={onRemove}
      />
    </>
  )
}
