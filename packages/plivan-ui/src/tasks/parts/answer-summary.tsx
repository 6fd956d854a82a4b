import type { Message } from '@plivan/contract/records/message.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'
import { AnswerFile } from '../compose/attachments/message-files.tsx'
import { type AnsweredItem, answerText } from '../model/questions/answered-items.ts'
import { answerThumbs } from './answer-files.ts'
import { THREAD_COPY } from './thread-copy.ts'

interface AnswerSummaryProps {
  answered: readonly AnsweredItem[]
  message: Message
  uploads: readonly Upload[]
}

/** The answers to a form, inside the operator's own bubble. */
export const AnswerSummary = ({ answered, message, uploads }: AnswerSummaryProps) => (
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
            {skipped ? THREAD_COPY.youPick : answerText(labels, text)}
            {answerThumbs(entry, message, uploads).map((thumb) => (
              <AnswerFile key={thumb.key} thumb={thumb} />
            ))}
          </dd>
        </div>
      )
    })}
  </dl>
)
