import { useId } from 'react'
import { Input } from '../../kit/fields/input.tsx'
import { Label } from '../../kit/fields/label.tsx'
import { DESIGN_WORD_MAX } from '../../overlays/entry/design-limits.ts'
import type { DesignWordKey } from '../../overlays/entry/layer.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'

const COPY = TEXT_EDITOR_COPY.words

/** The text length from which the character count is shown. */
const COUNT_FROM = 60

interface WordFieldProps {
  slot: DesignWordKey
  value: string
  disabled: boolean
  onChange: (value: string) => void
  onDone: () => void
}

/** The field for one of an overlay's texts. An emoji counts as one character. */
export function WordField({ slot, value, disabled, onChange, onDone }: WordFieldProps) {
  const fieldId = useId()
  const limitId = useId()
  const count = Array.from(value).length
  return (
    <div className="flex flex-col gap-1.5">
      <div className="flex justify-between">
        <Label htmlFor={fieldId} className="text-12 text-ink-3">
          {COPY.slots[slot]}
        </Label>
        {count >= COUNT_FROM && (
          <span aria-hidden className="text-12 text-ink-3 tabular-nums">
            {count}/{DESIGN_WORD_MAX}
          </span>
        )}
      </div>
      <Input
        id={fieldId}
        fieldSize="sm"
        aria-describedby={limitId}
        disabled={disabled}
        value={value}
        // `maxLength` counts UTF-16 units, of which an emoji has two.
        maxLength={DESIGN_WORD_MAX + value.length - count}
        onChange={({ target }) => {
          if (Array.from(target.value).length <= DESIGN_WORD_MAX) onChange(target.value)
        }}
        onBlur={onDone}
      />
      <span id={limitId} className="sr-only">
        {COPY.limit(DESIGN_WORD_MAX)}
      </span>
      <span role="status" className="sr-only">
        {count >= DESIGN_WORD_MAX && COPY.full}
      </span>
    </div>
  )
}
