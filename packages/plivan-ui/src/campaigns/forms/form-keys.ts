import type { KeyboardEvent } from 'react'

/** Enter sends the form from its radio buttons as well, which by themselves leave the key unused. */
export function sendOnEnter(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'Enter') return
  event.preventDefault()
  event.currentTarget.closest('form')?.requestSubmit()
}
