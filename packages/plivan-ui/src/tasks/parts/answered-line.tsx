import type { Message } from '@plivan/contract/records/message.ts'
import { answeredItems, answerText, pickedLabels } from '../model/questions/answered-items.ts'
import { AiMessage } from './agent-row.tsx'
import { THREAD_COPY as COPY } from './thread-copy.ts'

interface AnsweredLineProps {
  question: Message
  reply: Message
  /** The name of the job that asked, if there is one. */
  job?: string | null
}

/** An answered question with its answer. Replaces the card that asked it. */
export const AnsweredLine = ({ question, reply, job = null }: AnsweredLineProps) => (
  <AiMessage wide data-state="answered">
    <div className="flex min-w-0 flex-wrap items-center gap-2">
      <span className="text-ink-2">{question.question?.text}</span>
      {pillsOf(question, reply).map(({ label, answer }, place) => (
        <span
          key={place}
          title={[label, answer].filter(Boolean).join(' ')}
          className="max-w-full truncate rounded-pill bg-glass-2 px-2.5 py-1 text-13 text-ink-1"
        >
          {label && <span className="text-ink-3">{label} </span>}
          {answer}
        </span>
      ))}
      <span className="text-12 text-ink-3">{job ? COPY.answeredOf(job) : COPY.answered}</span>
    </div>
  </AiMessage>
)

interface Pill {
  label?: string
  answer: string
}

function pillsOf(question: Message, reply: Message): Pill[] {
  if (reply.answer?.skipped) return [{ answer: COPY.answerSkipped }]
  const entries = answeredItems(reply, question)
  if (entries.length > 0) {
    return entries.map(({ label, labels, text, skipped }) => ({
      label,
      answer: skipped ? COPY.youPick : answerText(labels, text),
    }))
  }
  const words = reply.text?.trim()
  return [...pickedLabels(reply, question), ...(words ? [words] : [])].map((answer) => ({ answer }))
}
