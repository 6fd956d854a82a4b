import { Segmented } from '../../kit/fields/segmented.tsx'
import { Slider } from '../../kit/fields/slider.tsx'
import { thousandths } from '../../kit/player/clips.ts'
import { clamp } from '../../lib/clamp.ts'
import { STILL_REST } from '../../overlays/entry/design-limits.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { isStill, motionOf, STILL_FRAME } from '../../overlays/entry/motion.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { PanelNote, Section } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.still

interface StillSectionProps {
  layer: OverlayLayer
  duration: number
  onChange: (layer: OverlayLayer, merge?: string) => void
  onDone: () => void
  /** Seeks to a time at which the layer is visible. */
  onLook: () => void
}

/** Sets whether a look moves on a picture, or which moment of its entrance it shows. */
export function StillSection({ layer, duration, onChange, onDone, onLook }: StillSectionProps) {
  if (!('k1' in layer)) return null
  const { still, ...moving } = layer
  const { entrance, endless } = motionOf(moving, duration)
  if (entrance <= 0 && !endless) return null
  const last = Math.max(1, Math.ceil(entrance / STILL_FRAME - 0.000_001))
  const held = isStill(layer)
  const frame = held ? clamp(Math.round((still ?? 0) / STILL_FRAME), 0, last) : last
  const spoken = frame === last ? COPY.atRest : COPY.at(frame * STILL_FRAME)

  function change(next: OverlayLayer, merge?: string) {
    onLook()
    onChange(next, merge)
  }

  return (
    <Section title={COPY.title}>
      <Segmented
        size="sm"
        aria-label={COPY.title}
        value={held ? 'static' : 'animated'}
        onValueChange={(value) =>
          change(value === 'static' ? { ...layer, still: STILL_REST } : moving)
        }
        options={[
          { value: 'animated', label: COPY.animated },
          { value: 'static', label: COPY.static },
        ]}
        className="w-full [&>*]:flex-1"
      />
      {held && entrance > 0 && (
        <>
          <div className="flex items-center gap-2 text-12 text-ink-3">
            {COPY.first}
            <Slider
              aria-label={COPY.frame}
              aria-valuetext={spoken}
              min={0}
              max={last}
              step={1}
              value={frame}
              onValueChange={(value) => {
                const at = value >= last ? STILL_REST : thousandths(value * STILL_FRAME)
                change({ ...layer, still: at }, `still:${layer.id}`)
              }}
              onPointerUp={onDone}
              onKeyUp={onDone}
            />
            {COPY.last}
          </div>
          <PanelNote>
            {spoken}. {endless ? COPY.hintEndless : COPY.hint}
          </PanelNote>
        </>
      )}
    </Section>
  )
}
