import type { Message } from '@plivan/contract/records/message.ts'
import { isSameText } from '@plivan/contract/records/shared.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sendPaid } from './send-paid.ts'

/**
 * Sends the operator's message to a chat. Without an answer it still counts as sent when the chat
 * shows it.
 */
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
        isSameText(said.text, text) &&
        said.answer?.toMessageId === answer?.toMessageId,
    ),
  )
}
