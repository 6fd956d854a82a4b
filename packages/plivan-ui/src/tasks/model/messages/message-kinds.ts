import type { Message } from '@plivan/contract/records/message.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import { isQuoteNote, orderedMessages } from '../../../work/questions/pending-question.ts'
import { LOCAL_MESSAGE_PREFIX } from '../constants.ts'

/** Whether the server has yet to confirm the message. */
export const isLocalMessage = ({ id }: Pick<Message, 'id'>) => id.startsWith(LOCAL_MESSAGE_PREFIX)

/** The operator's latest message that the server has confirmed. */
export const latestSaid = (messages: readonly Message[]) =>
  messages.findLast((said) => said.role === 'user' && !isLocalMessage(said))

/** The message that opened the chat, or null if it was opened in another way. */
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

/** Builds the follow-up messages from their requests, for older servers that send no messages. */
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
