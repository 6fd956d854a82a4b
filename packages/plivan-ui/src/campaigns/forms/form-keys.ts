import type { KeyboardEvent } from 'react'

/** Submits the form on Enter from radio buttons, which ignore the key by default. */
export function sendOnEnter(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'Enter') return
  event.preventDefault()
  event.currentTarget.closest('form')?.requestSubmit()
}
