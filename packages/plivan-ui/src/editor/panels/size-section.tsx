import { Button } from '../../kit/buttons/button.tsx'
import { Slider } from '../../kit/fields/slider.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { isPicLayer, type OverlayLayer } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { canMove, hasScale } from '../layers/layer-box.ts'
import {
  atLargest,
  atSmallest,
  hasLetters,
  pictureSide,
  scaledTo,
  sizeBounds,
  SMALLEST_ON_VIDEO,
  smallestLetters,
  stepped,
} from '../layers/size-layer.ts'
import { Section } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.size

interface SizeSectionProps {
  /** The layer on screen, including an unfinished gesture. */
  layer: OverlayLayer
  committed: OverlayLayer
  onDraft: (layer: OverlayLayer) => void
  onCommit: (layer: OverlayLayer) => void
}

export function SizeSection({ layer, committed, onDraft, onCommit }: SizeSectionProps) {
  const note = sizeNote(layer)
  return (
    <Section title={COPY.title}>
      {hasScale(layer) && hasScale(committed) && (
        <div className="flex items-center gap-2">
          <StepButton
            icon="minus"
            label={COPY.smaller}
            can={stepped(committed, -1).s !== committed.s}
            onClick={() => onCommit(stepped(committed, -1))}
          />
          <SizeSlider
            layer={layer}
            committed={committed}
            note={note}
            onDraft={onDraft}
            onCommit={onCommit}
          />
          <StepButton
            icon="plus"
            label={COPY.bigger}
            can={!atLargest(committed)}
            onClick={() => onCommit(stepped(committed, 1))}
          />
        </div>
      )}
      <p role="status" className="text-12 text-ink-3">
        {note}
      </p>
    </Section>
  )
}

function SizeSlider({
  layer,
  committed,
  note,
  onDraft,
  onCommit,
}: SizeSectionProps & { note: string }) {
  if (!hasScale(layer) || !hasScale(committed)) return null
  const { min, max } = sizeBounds(committed)
  return (
    <Slider
      aria-label={COPY.title}
      aria-valuetext={note}
      min={min}
      max={max}
      step={0.01}
      value={layer.s}
      disabled={max <= min}
      onValueChange={(s) => onDraft(scaledTo(committed, s))}
      onPointerUp={() => onCommit(layer)}
      onKeyUp={() => onCommit(layer)}
      onBlur={() => onCommit(layer)}
    />
  )
}

interface StepButtonProps {
  icon: 'minus' | 'plus'
  label: string
  can: boolean
  onClick: () => void
}

const StepButton = ({ icon, label, can, onClick }: StepButtonProps) => (
  <Button
    size="icon-sm"
    className="shrink-0"
    aria-label={label}
    title={label}
    aria-disabled={!can}
    onClick={() => can && onClick()}
  >
    <Icon name={icon} />
  </Button>
)

/** Describes the size of a layer on the finished video. */
function sizeNote(layer: OverlayLayer) {
  if (isPicLayer(layer)) return COPY.picture(pictureSide(layer))
  if (!canMove(layer)) return COPY.full
  if (!hasScale(layer)) return COPY.box
  if (!hasLetters(layer)) return COPY.noLetters
  const letters = smallestLetters(layer)
  if (!atSmallest(layer)) return COPY.letters(letters, SMALLEST_ON_VIDEO)
  return letters < SMALLEST_ON_VIDEO
    ? COPY.alreadySmall(letters, SMALLEST_ON_VIDEO)
    : COPY.smallest(SMALLEST_ON_VIDEO)
}
