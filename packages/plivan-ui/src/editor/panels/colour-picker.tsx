import { RadioGroup } from 'radix-ui'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { sameColour } from '../layers/same-colour.ts'
import { pickOnHomeEnd } from './pick-on-home-end.ts'
import { colourInputValue, isLight, SWATCHES } from './swatches.ts'

const COPY = TEXT_EDITOR_COPY.colours

interface ColourPickerProps {
  /** The name of what the colour applies to. */
  part: string
  value: string
  /** `live` is true while the operator is still choosing. */
  onChange: (hex: string, live?: boolean) => void
  onDone: () => void
}

const ROUND =
  'relative flex aspect-square w-full max-w-5 items-center justify-center rounded-pill shadow-edge-strong'
const CHOSEN = 'shadow-[0_0_0_2px_var(--color-bg-1),0_0_0_4px_var(--color-blue)]'

export function ColourPicker({ part, value, onChange, onDone }: ColourPickerProps) {
  const chosen = SWATCHES.find(({ hex }) => sameColour(hex, value))
  return (
    <div className="flex items-center gap-1.5">
      <RadioGroup.Root
        aria-label={part}
        orientation="horizontal"
        value={chosen?.hex ?? ''}
        onValueChange={(hex) => onChange(hex)}
        onKeyDown={pickOnHomeEnd}
        className="grid flex-1 grid-cols-10 justify-items-center gap-1.5"
      >
        {SWATCHES.map(({ name, hex }) => (
          <RadioGroup.Item
            key={hex}
            value={hex}
            aria-label={name}
            title={`${name} ${hex}`}
            className={cn(ROUND, hex === chosen?.hex && CHOSEN)}
            style={{ background: hex }}
          >
            {hex === chosen?.hex && <Mark on={hex} />}
          </RadioGroup.Item>
        ))}
      </RadioGroup.Root>
      <label
        title={COPY.any}
        className={cn(
          ROUND,
          'w-5 shrink-0 cursor-pointer bg-[conic-gradient(#f66,#fc6,#6d8,#6cf,#96f,#f6a,#f66)] has-focus-visible:outline-2 has-focus-visible:outline-focus',
          !chosen && CHOSEN,
        )}
      >
        <input
          type="color"
          aria-label={COPY.anyFor(part)}
          value={colourInputValue(value)}
          onChange={({ target }) => onChange(target.value, true)}
          onBlur={onDone}
          className="absolute inset-0 size-full cursor-pointer opacity-0"
        />
        {!chosen && <Mark on={value} />}
      </label>
    </div>
  )
}

const Mark = ({ on }: { on: string }) => (
  <Icon name="check" size={12} className={isLight(on) ? 'text-[#15161b]' : 'text-white'} />
)
