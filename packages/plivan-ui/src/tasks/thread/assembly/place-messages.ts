import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { type MessageItem, threadItems } from '../../model/messages/thread-items.ts'
import { timeOf } from '../../model/time-of.ts'
import type { Placed, ThreadEntry } from './thread-entry.ts'

/**
 * Keeps the messages in their own order: if a message is dated before the one above it, it takes
 * the time of that message. A pressed button is placed below its plan.
 */
export function placeMessages(snapshot: TicketSnapshot): Placed[] {
  const planned = new Map(
    snapshot.plans.map(({ revision, createdAt }) => [revision - 1, timeOf(createdAt)]),
  )
  const items = threadItems(snapshot)
  let clock = 0
  return items.map((item, place) => {
    if (item.kind === 'divider') {
      const next = items[place + 1]
      if (next?.kind === 'message') clock = Math.max(clock, timeOf(next.message.createdAt))
      const { revision } = item
      return { at: clock, entry: { kind: 'divider', key: `round-${revision}`, revision } }
    }
    const { message } = item
    clock = Math.max(clock, timeOf(message.createdAt))
    if (message.click) clock = Math.max(clock, planned.get(message.revision) ?? 0)
    return { at: clock, entry: entryOf(item) }
  })
}

function entryOf(item: MessageItem): ThreadEntry {
  const { id, click, text, productChange, createdAt } = item.message
  if (click) return { kind: 'press', key: `press-${id}`, click, text }
  if (productChange) {
    const key = `product-change-${id}`
    return { kind: 'productChange', key, change: productChange, at: createdAt }
  }
  return { kind: 'message', key: `message-${id}`, item, folded: false }
}
