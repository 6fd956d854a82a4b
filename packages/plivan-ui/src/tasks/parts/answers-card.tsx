import type { Upload } from '@plivan/contract/records/upload.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { formatDateTime } from '../../lib/format-time.ts'
import { AnswerFile, Attachments } from '../compose/attachments/message-files.tsx'
import type { MessageItem } from '../model/messages/thread-items.ts'
import { type AnswerLine, foldedAnswers } from '../model/questions/answered-items.ts'
import { lineFiles } from './answer-files.ts'
import { ThreadCard } from './thread-card.tsx'
import { THREAD_COPY as COPY } from './thread-copy.ts'

interface AnswersCardProps {
  answers: readonly MessageItem[]
  uploads: readonly Upload[]
}

/** The operator's answers of a round, each below its question. */
export function AnswersCard({ answers, uploads }: AnswersCardProps) {
  const lines = foldedAnswers(answers)
  if (lines.length === 0) return null
  const isSending = answers.some(({ sending }) => sending)
  return (
    <ThreadCard className="ml-9 gap-3 py-4">
      <div className="flex items-center gap-2 text-13 text-ink-3">
        <Icon name="help" size={14} />
        {COPY.answers(lines.length)}
        {isSending && <span className="ml-auto text-12">{COPY.sending}</span>}
      </div>
      <ol className="flex flex-col gap-3">
        {lines.map((line, place) => (
          <Line key={line.key} line={line} number={place + 1} uploads={uploads} />
        ))}
      </ol>
    </ThreadCard>
  )
}

interface LineProps {
  line: AnswerLine
  number: number
  uploads: readonly Upload[]
}

function Line({ line, number, uploads }: LineProps) {
  const { item, entry, question, answer, skipped } = line
  const { own, others } = lineFiles(line, uploads)
  return (
    <li
      title={formatDateTime(item.message.createdAt)}
      className={cn('flex gap-3', item.sending && 'opacity-60')}
    >
      <span
        aria-hidden
        className="w-4 shrink-0 text-right text-12 leading-5 text-ink-4 tabular-nums"
      >
        {number}
      </span>
      <div className="flex min-w-0 flex-1 flex-col gap-1.5">
        <div>
          <div className="text-13 text-ink-3">{question}</div>
          <div dir="auto" className="text-left wrap-anywhere text-ink-1">
            {skipped ? (entry ? COPY.youPick : COPY.answerSkipped) : answer}
          </div>
        </div>
        {own.map((thumb) => (
          <AnswerFile key={thumb.key} thumb={thumb} />
        ))}
        <Attachments thumbs={others} align="start" />
      </div>
    </li>
  )
}
