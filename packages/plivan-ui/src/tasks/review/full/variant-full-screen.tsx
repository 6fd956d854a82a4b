import { useEffect, useEffectEvent, useState } from 'react'
import type { ViewWalk } from '../../../kit/watch/view-keys.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { VariantView } from './variant-view.tsx'

interface VariantFullScreenProps {
  chatId: string
  cards: readonly PanelCard[]
  openedId: string | null
  versionOf: (card: PanelCard) => number
  disabled: boolean
  onOpenedChange: (id: string | null) => void
}

/** One result of a panel in the Library's view, with the decisions available for it. */
export function VariantFullScreen(props: VariantFullScreenProps) {
  const { chatId, cards, openedId, versionOf, disabled, onOpenedChange } = props
  const [before, setBefore] = useState<Shown | null>(null)
  /** The result that was shown last. It stays visible while the view closes. */
  const [last, setLast] = useState<PanelCard | null>(null)
  const next = followShown(cards, openedId, before)
  if (next?.card !== before?.card || next?.place !== before?.place) setBefore(next)
  if (next && next.card !== last) setLast(next.card)

  // A new version may have replaced the result that was opened.
  const nextId = next?.card.variant.id ?? null
  const follow = useEffectEvent(() => onOpenedChange(nextId))
  const isMoved = nextId !== openedId
  useEffect(() => {
    if (isMoved) follow()
  }, [isMoved])

  return (
    last && (
      <VariantView
        chatId={chatId}
        card={last}
        isOpen={next !== null}
        version={versionOf(last)}
        disabled={disabled}
        walk={next ? walkAt(cards, next.place, onOpenedChange) : undefined}
        onClose={() => onOpenedChange(null)}
      />
    )
  )
}

function walkAt(
  cards: readonly PanelCard[],
  place: number,
  show: (id: string) => void,
): ViewWalk | undefined {
  if (cards.length < 2) return undefined
  const [before, after] = [cards[place - 1], cards[place + 1]]
  return {
    index: place + 1,
    total: cards.length,
    ...(before && { onPrev: () => show(before.variant.id) }),
    ...(after && { onNext: () => show(after.variant.id) }),
  }
}

interface Shown {
  card: PanelCard
  /** Counted from 0. */
  place: number
}

/**
 * The result to show in full screen. If the previous one has left the list, its new version is
 * shown, or else its neighbour.
 */
function followShown(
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
