import type { KeyboardEvent } from 'react'

/** Moves the focus through the grid with the arrow keys, skipping cards that cannot be chosen. */
export function walkCards(event: KeyboardEvent<HTMLButtonElement>) {
  const grid = event.currentTarget.parentElement
  const cards = [...(grid?.querySelectorAll<HTMLButtonElement>('[data-card]') ?? [])]
  const step = stepOf(event.key, columnsOf(cards))
  if (!step) return
  event.preventDefault()
  let to = cards.indexOf(event.currentTarget) + step
  while (cards[to]?.disabled) to += step
  cards[to]?.focus()
}

const columnsOf = (cards: readonly HTMLElement[]) =>
  cards.filter(({ offsetTop }) => offsetTop === cards[0]?.offsetTop).length

const stepOf = (key: string, columns: number) =>
  ({ ArrowLeft: -1, ArrowRight: 1, ArrowUp: -columns, ArrowDown: columns })[key]
