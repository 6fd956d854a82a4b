import type { FormEvent } from 'react'
import { errorDetails } from '../../core/errors/api-error.ts'

/** An error that is shown below a form field. */
export interface FieldError<Field extends string> {
  field: Field
  message: string
}

/** The field that the server rejected, or null. */
export function refusedField(error: unknown) {
  const { field } = errorDetails(error)
  return typeof field === 'string' ? field : null
}

/** Creates a submit handler that prevents the browser's own form submission. */
export const submitOn = (run: () => unknown) => (event: FormEvent) => {
  event.preventDefault()
  void run()
}
