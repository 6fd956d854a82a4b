import type { PanelCard } from '../panel/panel-model.ts'

export interface Shown {
  card: PanelCard
  /** Counts from 0. */
  place: number
}

/**
 * The result to show in full. When the one that was shown has left the list, its new version takes
 * its place, or else its neighbour.
 */
export function followShown(
  cards: readonly PanelCard[],
  openedId: string | null,
  before: Shown | null,
): Shown | null {
  if (openedId === null) return null
  const at = (place: number) => {
    const card = cards[place]
    return card ? { card, place } : null
  }
  const opened = at(cards.findIndex(({ variant }) => variant.id === openedId))
  if (opened || !before) return opened
  const { name, step } = before.card.variant
  const remade = cards.findIndex(({ variant }) => variant.name === name && variant.step === step)
  return at(remade) ?? at(Math.min(before.place, cards.length - 1))
}
