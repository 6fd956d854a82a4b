import type { Message } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { latestRequest } from '../../../core/store/ticket-needs.ts'
import { timeStamp } from '../../../core/transport/server-clock.ts'
import { LOCAL_MESSAGE_PREFIX } from '../../model/constants.ts'

let made = 0

type Said = Partial<Message> & Pick<Message, 'ticketId' | 'revision' | 'text'>

/** A message of the operator that the server has not confirmed yet. */
export const localMessage = (said: Said): Message => ({
  id: `${LOCAL_MESSAGE_PREFIX}${(made += 1)}`,
  remoteId: '',
  role: 'user',
  question: null,
  answer: null,
  attachments: [],
  attachmentIds: [],
  createdAt: timeStamp(),
  ...said,
})

type Rounds = Pick<TicketSnapshot, 'requests'>

/** The round of a new message. An answer belongs to the round of its question. */
export const nextRevision = ({ requests }: Rounds, question: Message | null = null) =>
  question?.revision ?? latestRequest(requests)?.revision ?? 0
