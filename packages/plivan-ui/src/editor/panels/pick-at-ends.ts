import type { KeyboardEvent } from 'react'

/** In a group of radio buttons Home and End lead to one, and would leave it unpicked. */
export function pickAtEnds({ key, currentTarget }: KeyboardEvent) {
  const radios = Array.from(currentTarget.querySelectorAll<HTMLElement>('[role=radio]'))
  if (key === 'Home') radios[0]?.click()
  if (key === 'End') radios.at(-1)?.click()
}
