import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import type { AssistantItem, ItemOf } from '../skills/conversation-items.ts'
import { handoverCard, type Handover } from '../skills/reply-card.ts'
import type { RichParts } from '../skills/rich-text.ts'
import { type ChangeItem, changeShownItem, focusAssistant, newId } from './conversation-store.ts'
import { changeItem } from './saved-conversations.ts'

/** Runs one action per card at a time, however often its buttons are pressed. */
export const cardsAtWork = createOneAtATime()

/* These functions record a card's outcome. A card that is gone or already used does not change. */

const ofCard =
  (change: (item: ItemOf<'card'>) => AssistantItem[]): ChangeItem =>
  (item) =>
    item.kind === 'card' && !item.applied ? change(item) : [item]

const said = (say: RichParts): AssistantItem => ({ kind: 'bot', id: newId(), say })

/** `done` replaces the card's own message. */
export const showCardApplied = (id: number, done?: RichParts) =>
  changeItem(
    id,
    ofCard((item) => {
      const { applied } = item.card
      if (!applied) return [{ ...item, applied: true }]
      const card = { ...item.card, applied: { ...applied, done: done ?? applied.done } }
      return [{ ...item, card, applied: true }, said(applied.say)]
    }),
  )

export const showCardRefused = (id: number, message: string) =>
  changeItem(
    id,
    ofCard((item) => [item, said([message])]),
  )

export const showCardDismissed = (id: number) =>
  changeItem(
    id,
    ofCard(({ card }) => (card.dismissed ? [said(card.dismissed.say)] : [])),
  )

const withHandover = (handover: Pick<Handover, 'draft' | 'state'> & Partial<Handover>) =>
  ofCard((item) => {
    const card = handoverCard(handover.draft, handover.state)
    return [{ ...item, card: { handover: { ...handover, ...card.handover } } }]
  })

/** Updates the shown draft while it is being written. It is saved together with its outcome. */
export const handoverDrafted = (id: number, draft: string) =>
  changeShownItem(id, withHandover({ draft, state: 'open' }))

export function handoverDeclined(id: number, draft: string) {
  focusAssistant()
  return changeItem(id, withHandover({ draft, state: 'declined' }))
}

export const handoverSent = (id: number, draft: string, conversationId: string, email: string) =>
  changeItem(id, withHandover({ draft, state: 'sent', conversationId, email }))
