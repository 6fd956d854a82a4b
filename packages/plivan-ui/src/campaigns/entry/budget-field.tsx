import { useId, useState } from 'react'
import { Field } from '../../kit/fields/field.tsx'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { affixOf } from '../../lib/affixes.ts'
import { FORMS_COPY as COPY } from '../forms/forms-copy.ts'
import { budgetError } from './budget.ts'

interface BudgetFieldProps {
  value: string
  onChange: (value: string) => void
  currency?: string | undefined
  /** Shows an error immediately instead of only after the field loses focus. */
  checked: boolean
  className?: string
}

/** An input for a daily budget. */
export function BudgetField({ value, onChange, currency, checked, className }: BudgetFieldProps) {
  const id = useId()
  const [left, setLeft] = useState(false)
  const { pre, post } = affixOf(currency)
  return (
    <Field
      label={COPY.budget.label}
      htmlFor={id}
      error={(left || checked) && budgetError(value, currency)}
      className={className}
    >
      <InputGroup prefix={(pre || post).trim()} suffix={COPY.aDay}>
        <Input
          id={id}
          inputMode="decimal"
          autoComplete="off"
          value={value}
          onChange={({ target }) => {
            setLeft(false)
            onChange(target.value)
          }}
          onBlur={() => setLeft(true)}
          className="pr-14 tabular-nums"
        />
      </InputGroup>
    </Field>
  )
}
