import { useState } from 'react'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { parseAges } from './ages.ts'
import { FORMS_COPY } from './forms-copy.ts'

const COPY = FORMS_COPY.adSet.ages

export interface TypedAges {
  min: string
  max: string
}

interface AgesFieldProps {
  value: TypedAges
  onChange: (value: TypedAges) => void
  /** Shows an error immediately instead of only after the fields lose focus. */
  checked: boolean
}

/** Inputs for the minimum and the maximum age. An empty input sets no limit. */
export function AgesField({ value, onChange, checked }: AgesFieldProps) {
  const [left, setLeft] = useState(false)
  const ages = parseAges(value.min, value.max)
  const input = (part: keyof TypedAges, label: string) => (
    <Input
      aria-label={label}
      inputMode="numeric"
      maxLength={2}
      value={value[part]}
      onChange={({ target }) => {
        setLeft(false)
        onChange({ ...value, [part]: target.value })
      }}
      onBlur={() => setLeft(true)}
      className="text-center tabular-nums"
    />
  )
  return (
    <Field label={COPY.label} error={(left || checked) && typeof ages === 'string' && COPY[ages]}>
      <div className="flex items-center gap-2 text-13 text-ink-3">
        {input('min', COPY.from)}
        {COPY.to}
        {input('max', COPY.upTo)}
      </div>
    </Field>
  )
}
