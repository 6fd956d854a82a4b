import type { Message } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { needsInput } from '../../core/store/ticket-needs.ts'

/** Whether the message only records that the product of a photo was changed. */
export const isProductChange = ({ productChange }: Message) => productChange !== undefined

/** Whether the message asks for a change to a result, and so answers no question. */
export const isQuoteNote = ({ quote, answer }: Message) => quote !== undefined && answer === null

/** The oldest first. */
export const orderedMessages = (messages: readonly Message[]) =>
  messages.toSorted((a, b) => a.revision - b.revision || compare(a.createdAt, b.createdAt))

const compare = (a: string, b: string) => (Date.parse(a) || 0) - (Date.parse(b) || 0)

/** The message whose question waits for the operator's answer, or null. */
export function pendingQuestion({
  ticket: { execution },
  requests,
  messages,
}: Pick<TicketSnapshot, 'ticket' | 'requests' | 'messages'>) {
  if (!needsInput({ requests, execution })) return null
  const last = orderedMessages(messages).findLast(
    (message) =>
      (message.role === 'user' || message.question !== null) &&
      !message.click &&
      !isQuoteNote(message) &&
      !isProductChange(message),
  )
  // A message that the operator wrote after the question has already answered it.
  return last?.role === 'agent' ? last : null
}

/** Whether the latest message of the chat is a question by the agent about the attached files. */
export function asksAboutFiles(messages: readonly Message[]) {
  const last = orderedMessages(messages).findLast(
    (message) => !message.click && !isProductChange(message),
  )
  const question = last?.role === 'agent' ? last.question : null
  return Boolean(question?.photo || question?.questions?.some(({ photo }) => photo))
}
