import type { FocusEvent } from 'react'

/**
 * Whether a blur means that the field was left. When another window comes to the front, the field
 * stays the active element.
 */
export const hasLeftField = ({ target }: FocusEvent) => document.activeElement !== target
