import type { FormEvent } from 'react'
import { errorDetails } from '../../core/errors/api-error.ts'

/** What is wrong with a form's field, shown below that field. */
export interface FieldError<Field extends string> {
  field: Field
  message: string
}

/** The field that the server refused, or null. */
export function refusedField(error: unknown) {
  const { field } = errorDetails(error)
  return typeof field === 'string' ? field : null
}

/** A form's submit handler, which keeps the page from being left. */
export const submitOn = (run: () => unknown) => (event: FormEvent) => {
  event.preventDefault()
  void run()
}
