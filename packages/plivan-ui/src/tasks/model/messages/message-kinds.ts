import type { Message } from '@plivan/contract/records/message.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import { isQuoteNote, orderedMessages } from '../../../work/questions/pending-question.ts'
import { LOCAL_MESSAGE_PREFIX } from '../constants.ts'

/** The server has not confirmed the message yet. */
export const isLocalMessage = ({ id }: Pick<Message, 'id'>) => id.startsWith(LOCAL_MESSAGE_PREFIX)

/** The words that opened the chat, or null when it was opened in another way. */
export function initialMessage(messages: readonly Message[]) {
  const ordered = orderedMessages(messages)
  const first = ordered[0]?.revision
  return (
    ordered.find(
      (message) =>
        message.role === 'user' &&
        message.revision === first &&
        message.answer === null &&
        !isQuoteNote(message),
    ) ?? null
  )
}

/** An older server sends no messages. Its follow-ups are only told by their requests. */
export const legacyMessages = (requests: readonly TicketRequest[]): Message[] =>
  requests
    .filter(({ kind }) => kind === 'followup')
    .toSorted((a, b) => a.revision - b.revision)
    .map(({ id, ticketId, revision, text, attachmentIds, createdAt }) => ({
      id: `request-${id}`,
      ticketId,
      remoteId: '',
      revision,
      role: 'user',
      text,
      question: null,
      answer: null,
      attachments: [],
      attachmentIds,
      createdAt,
    }))
