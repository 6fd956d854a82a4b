import type { KeyboardEvent } from 'react'

/** Selects the first or last radio button on Home and End, which otherwise only move the focus. */
export function pickOnHomeEnd({ key, currentTarget }: KeyboardEvent) {
  const radios = Array.from(currentTarget.querySelectorAll<HTMLElement>('[role=radio]'))
  if (key === 'Home') radios[0]?.click()
  if (key === 'End') radios.at(-1)?.click()
}
