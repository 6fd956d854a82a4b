import type { KeyboardEvent } from 'react'

/** Runs the action on Enter and Space, for elements that are not native buttons. */
export const pressKey = (action: () => void) => (event: KeyboardEvent) => {
  // Ignores keys pressed on a control inside the element.
  if (event.target !== event.currentTarget) return
  if (event.key !== 'Enter' && event.key !== ' ') return
  event.preventDefault()
  if (!event.repeat) action()
}
