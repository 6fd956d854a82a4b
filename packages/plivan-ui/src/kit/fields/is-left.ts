import type { FocusEvent } from 'react'

/** Whether a field that blurs was left. When another window comes to the front, it keeps the focus. */
export const isLeft = ({ target }: FocusEvent) => document.activeElement !== target
