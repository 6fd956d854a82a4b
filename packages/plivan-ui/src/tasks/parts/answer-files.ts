import type { Message } from '@plivan/contract/records/message.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'
import { type Thumb, thumbsOf } from '../compose/attachments/message-thumbs.ts'
import type { AnsweredItem, AnswerLine } from '../model/questions/answered-items.ts'

/** The files attached to the answer to one question of a form. */
export function answerThumbs(
  { attachmentKeys }: Pick<AnsweredItem, 'attachmentKeys'>,
  message: Message,
  uploads: readonly Upload[],
): Thumb[] {
  const stored = thumbsOf({ ...message, attachmentIds: [] }, [])
  // The files of an answer that is still being sent do not have the server's keys yet.
  const sending = thumbsOf({ ...message, attachments: [] }, uploads)
  return attachmentKeys.flatMap((key) => {
    const thumb = [...stored, ...sending].find(({ ref }) => ref === key)
    return thumb ?? []
  })
}

/**
 * The files of one answer. For the last answer of a message, also returns the message's other
 * files.
 */
export function lineFiles({ item, entry, last }: AnswerLine, uploads: readonly Upload[]) {
  const { message } = item
  if (!entry) return { own: [], others: thumbsOf(message, uploads) }
  const inAnswers = (message.answer?.answers ?? []).flatMap(
    ({ attachmentKeys = [] }) => attachmentKeys,
  )
  return {
    own: answerThumbs(entry, message, uploads),
    others: last ? thumbsOf(message, uploads, inAnswers) : [],
  }
}
