import type { Upload } from '@plivan/contract/records/upload.ts'
import { formatDateTime } from '../../lib/format-time.ts'
import { Attachments } from '../compose/attachments/message-files.tsx'
import { thumbsOf } from '../compose/attachments/message-thumbs.ts'
import { type Quoted, QuotedVariant } from '../compose/attachments/quoted-variant.tsx'
import type { MessageItem } from '../model/messages/thread-items.ts'
import { answeredItems, pickedLabels } from '../model/questions/answered-items.ts'
import { AnswerSummary } from './answer-summary.tsx'
import { MeBubble, MeMessage } from './bubbles.tsx'
import { THREAD_COPY as COPY } from './thread-copy.ts'

interface UserBubbleProps {
  item: MessageItem
  uploads: readonly Upload[]
  /** The result that the words want to change. */
  quote?: Quoted | null
}

/** A message of the operator. */
export function UserBubble({ item, uploads, quote = null }: UserBubbleProps) {
  const { message, question, sending } = item
  const answered = answeredItems(message, question)
  const inAnswers = answered.flatMap(({ attachmentKeys }) => attachmentKeys)
  const thumbs = thumbsOf(message, uploads, inAnswers)
  // The answered question shows the answer.
  const isToldAbove = question?.question && !sending && answered.length + thumbs.length === 0
  if (isToldAbove) return null
  const text = answered.length > 0 ? '' : message.text?.trim()
  return (
    <MeMessage sending={sending} title={formatDateTime(message.createdAt)}>
      {answered.length > 0 ? (
        <MeBubble>
          <AnswerSummary answered={answered} message={message} uploads={uploads} />
        </MeBubble>
      ) : (
        pickedOf(item).map((label) => <MeBubble key={label}>{label}</MeBubble>)
      )}
      {(quote || text) && (
        <MeBubble className="flex flex-col gap-2">
          {quote && <QuotedVariant quoted={quote} />}
          {text}
        </MeBubble>
      )}
      <Attachments thumbs={thumbs} />
    </MeMessage>
  )
}

function pickedOf({ message, question }: MessageItem) {
  const picked = pickedLabels(message, question)
  return picked.length === 0 && message.answer?.skipped ? [COPY.answerSkipped] : picked
}
