import type { Platform } from '@plivan/contract/records/session.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { generateCard } from './card-of.ts'
import type { AssistantItem } from './conversation-items.ts'
import type { ReplyCard } from './reply-card.ts'
import { requestOf } from './turns.ts'

const COPY = ASSISTANT_COPY.ask

/** Updates the buttons of cards that were saved by an earlier version. */
export function itemsToday(items: readonly AssistantItem[], platform: Platform): AssistantItem[] {
  const said: string[] = []
  return items.map((item) => {
    if (item.kind === 'user') said.push(item.text)
    if (item.kind !== 'card' || item.applied) return item
    const request = requestOf(said.at(-1) ?? '', said.slice(0, -1))
    return { ...item, card: savedGenerateCard(item.card, request, platform) ?? item.card }
  })
}

/** Replaces a card whose button started a video or a picture directly. */
function savedGenerateCard(card: ReplyCard, request: string, platform: Platform) {
  for (const { action } of card.buttons ?? []) {
    if (action?.type !== 'mission') continue
    const { mission, productId, title } = action
    if (mission !== 'video' && mission !== 'image') continue
    const product = productId !== undefined && title?.trim()
    return product
      ? generateCard(COPY.videoFor(product), 'product', platform)
      : generateCard(request || COPY.make[mission], 'creative', platform)
  }
  return undefined
}
