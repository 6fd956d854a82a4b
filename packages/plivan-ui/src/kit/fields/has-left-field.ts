import type { FocusEvent } from 'react'

/**
 * Whether a blur means that the operator has left the field. Switching to another window also blurs
 * the field, but it stays the active element.
 */
export const hasLeftField = ({ target }: FocusEvent) => document.activeElement !== target
