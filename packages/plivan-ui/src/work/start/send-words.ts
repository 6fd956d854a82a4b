import type { Message } from '@plivan/contract/records/message.ts'
import { lookAlike } from '@plivan/contract/records/shared.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sendPaid } from './send-paid.ts'

/** Sends what the operator says in a chat. Once the chat shows it, it counts as sent. */
export function sendWords(
  chatId: string,
  { text, answer }: Pick<Message, 'text'> & Partial<Pick<Message, 'answer'>>,
  request: () => Promise<TicketSnapshot>,
) {
  const before = new Set(usePlivan.getState().snapshots[chatId]?.messages.map(({ id }) => id))
  return sendPaid(chatId, request, ({ messages }) =>
    messages.some(
      (said) =>
        !before.has(said.id) &&
        said.role === 'user' &&
        lookAlike(said.text, text) &&
        said.answer?.toMessageId === answer?.toMessageId,
    ),
  )
}
