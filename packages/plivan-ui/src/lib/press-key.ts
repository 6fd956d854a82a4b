import type { KeyboardEvent } from 'react'

/** Lets a tile that is no native button answer the keys that press one. */
export const pressKey = (action: () => void) => (event: KeyboardEvent) => {
  // Keys pressed in a control inside the tile are that control's.
  if (event.target !== event.currentTarget) return
  if (event.key !== 'Enter' && event.key !== ' ') return
  event.preventDefault()
  if (!event.repeat) action()
}
