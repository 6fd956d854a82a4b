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

/** A submit handler that keeps the browser from leaving the page. */
export const submitOn = (run: () => unknown) => (event: FormEvent) => {
  event.preventDefault()
  void run()
}
