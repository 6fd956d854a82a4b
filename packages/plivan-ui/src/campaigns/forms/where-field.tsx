import { useId } from 'react'
import { Field } from '../../kit/fields/field.tsx'
import { Segmented } from '../../kit/fields/segmented.tsx'
import { sendOnEnter } from './form-keys.ts'
import { FORMS_COPY } from './forms-copy.ts'

const COPY = FORMS_COPY.where

/** The preselected option. */
export const META_CHOOSES = COPY.choices[0].value

type WhereFieldProps = { value: string; onChange: (value: string) => void }

/** Selects the Meta platforms that show the ads. */
export function WhereField({ value, onChange }: WhereFieldProps) {
  const id = useId()
  return (
    <Field label={<span id={id}>{COPY.label}</span>}>
      <Segmented
        aria-labelledby={id}
        options={COPY.choices}
        value={value}
        onValueChange={onChange}
        onKeyDown={sendOnEnter}
        className="w-full *:flex-1 *:px-2"
      />
    </Field>
  )
}
