import { Button } from '../../kit/buttons/button.tsx'
import { catalogueEntry } from '../../overlays/entry/catalogue.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { hasOwnColours } from '../layers/fit-colours.ts'
import { ColourPicker } from './colour-picker.tsx'
import { Section } from './section.tsx'

const COPY = TEXT_EDITOR_COPY.colours

interface ColoursSectionProps {
  layer: OverlayLayer
  onColour: (role: 'k1' | 'k2', hex: string, live?: boolean) => void
  onReset: () => void
  onDone: () => void
}

/** The colours of a look, each named after what it colours. */
export function ColoursSection({ layer, onColour, onReset, onDone }: ColoursSectionProps) {
  const entry = catalogueEntry(layer.item)
  if (!entry || !('k1' in layer)) return null
  const roles = entry.k1.name === entry.k2.name ? (['k1'] as const) : (['k1', 'k2'] as const)
  const isOriginal = hasOwnColours(entry, layer)
  return (
    <>
      {roles.map((role) => (
        <Section key={role} title={COPY.title} note={entry[role].name}>
          <ColourPicker
            part={entry[role].name}
            value={layer[role]}
            onChange={(hex, live) => onColour(role, hex, live)}
            onDone={onDone}
          />
        </Section>
      ))}
      <Button
        variant="link"
        aria-disabled={isOriginal}
        onClick={() => !isOriginal && onReset()}
        className="-mt-2 self-start text-12"
      >
        {COPY.reset}
      </Button>
    </>
  )
}
