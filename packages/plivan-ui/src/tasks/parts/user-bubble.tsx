import type { Message } from '@plivan/contract/records/message.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'
import { formatDateTime } from '../../lib/format-time.ts'
import { AnswerFile, Attachments } from '../compose/attachments/message-files.tsx'
import { thumbsOf } from '../compose/attachments/message-thumbs.ts'
import { type Quoted, QuotedVariant } from '../compose/attachments/quoted-variant.tsx'
import type { MessageItem } from '../model/messages/thread-items.ts'
import {
  type AnsweredItem,
  answeredItems,
  answerText,
  pickedLabels,
} from '../model/questions/answered-items.ts'
import { answerThumbs } from './answer-files.ts'
import { MeBubble, MeMessage, MeWords } from './bubbles.tsx'
import { THREAD_COPY as COPY } from './thread-copy.ts'

interface UserBubbleProps {
  item: MessageItem
  uploads: readonly Upload[]
  /** The result that the message asks to change. */
  quote?: Quoted | null
}

export function UserBubble({ item, uploads, quote = null }: UserBubbleProps) {
  const { message, question, sending } = item
  const answered = answeredItems(message, question)
  const inAnswers = answered.flatMap(({ attachmentKeys }) => attachmentKeys)
  const thumbs = thumbsOf(message, uploads, inAnswers)
  // The answer is already shown with its question.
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
          {text && <MeWords>{text}</MeWords>}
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

interface AnswerSummaryProps {
  answered: readonly AnsweredItem[]
  message: Message
  uploads: readonly Upload[]
}

/** The answers to a form, inside the operator's own bubble. */
const AnswerSummary = ({ answered, message, uploads }: AnswerSummaryProps) => (
  <dl className="flex flex-col gap-1.5 text-left">
    {answered.map((entry, place) => {
      const { questionId, label, labels, text, skipped } = entry
      return (
        <div key={`${questionId}-${place}`} data-skipped={skipped || undefined}>
          <dt className="text-12 text-ink-3">
            {label}
            <span className="sr-only"> · </span>
          </dt>
          <dd className="flex flex-col gap-1.5">
            {skipped ? COPY.youPick : answerText(labels, text)}
            {answerThumbs(entry, message, uploads).map((thumb) => (
              <AnswerFile key={thumb.key} thumb={thumb} />
            ))}
          </dd>
        </div>
      )
    })}
  </dl>
)
