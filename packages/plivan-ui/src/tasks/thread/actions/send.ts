import type { Message } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { errorCodeOf } from '../../../core/analytics/track.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { sendWords } from '../../../work/start/send-words.ts'
import { withDraftUploads } from '../../compose/attachments/message-thumbs.ts'
import { messageFiles } from '../../compose/drafts/kept-drafts.ts'
import { NOT_SENT, type Sent } from '../../model/messages/sent.ts'
import type { ThreadDesk } from './thread-desk.ts'
import { THREAD_TOASTS } from './thread-toasts.ts'

/** Shows the message in the chat while it is being sent, and removes it if it is refused. */
export async function send(
  desk: ThreadDesk,
  intent: Sent['intent'],
  local: Message,
  request: () => Promise<TicketSnapshot>,
): Promise<Sent> {
  const { ticketId, state } = desk
  if (state.getState().sending) return NOT_SENT
  state.setState({ sending: true })
  show(desk, local)
  try {
    await sendWords(ticketId, local, request)
    return { sent: true, intent }
  } catch (error) {
    takeBack(ticketId, local.id)
    showFailure(error, 'ticket_send', THREAD_TOASTS.notSent)
    return { sent: false, intent, errorKind: errorCodeOf(error) }
  } finally {
    state.setState({ sending: false })
  }
}

/** Also adds the files, so that the chat can show them with the message. */
function show({ ticketId, files }: ThreadDesk, local: Message) {
  const drafts = [files, messageFiles(ticketId)].flatMap(({ store }) => store.getState().drafts)
  usePlivan.getState().updateSnapshot(ticketId, (snapshot) => ({
    ...snapshot,
    messages: [...snapshot.messages, local],
    uploads: withDraftUploads(snapshot.uploads, local.attachmentIds, drafts),
  }))
}

const takeBack = (ticketId: string, localId: string) =>
  usePlivan.getState().updateSnapshot(ticketId, (snapshot) => ({
    ...snapshot,
    messages: snapshot.messages.filter(({ id }) => id !== localId),
  }))
