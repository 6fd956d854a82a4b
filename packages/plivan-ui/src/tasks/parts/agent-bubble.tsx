import type { ReactNode } from 'react'
import { Markdown } from '../../kit/text/markdown.tsx'
import { formatDateTime } from '../../lib/format-time.ts'
import { localizeNoteTimes } from '../model/messages/note-times.ts'
import { plainExplanation } from '../model/messages/plain-explanation.ts'
import { withoutQuestions } from '../model/messages/question-echo.ts'
import type { MessageItem } from '../model/messages/thread-items.ts'
import { AiMessage } from './agent-row.tsx'
import { AnsweredLine } from './answered-line.tsx'
import { StepLines } from './step-lines.tsx'
import { turnLines } from './turn-lines.ts'

interface AgentBubbleProps {
  item: MessageItem
  /** The card that asks this message's question while it waits for an answer. */
  card?: ReactNode
  /** Whether the answer is shown in the card that lists the answers of a round. */
  folded?: boolean
}

/** A message of the agent, without the questions that its card already shows. */
export function AgentBubble({ item, card = null, folded = false }: AgentBubbleProps) {
  const { message, reply, pending } = item
  const { question } = message
  const isForm = (question?.questions ?? []).length > 0
  const isAnswered = question !== null && !pending && reply !== null
  if (isAnswered && !isForm) {
    return folded ? null : <AnsweredLine question={message} reply={reply} />
  }
  const { text, asked } = wordsOf(item, card !== null || (folded && isAnswered))
  const lines = turnLines(message)
  const failures = (message.calls ?? []).flatMap(({ error }) => plainExplanation(error ?? '') || [])
  if (!text && !asked && !card && lines.length + failures.length === 0) return null
  return (
    <AiMessage
      wide={card !== null}
      data-state={pending ? 'pending' : isAnswered ? 'answered' : undefined}
      title={formatDateTime(message.createdAt)}
    >
      <StepLines lines={lines} />
      {failures.length > 0 && (
        <p className="text-13 whitespace-pre-line text-red-text">{failures.join('\n')}</p>
      )}
      {text && <Markdown text={text} />}
      {asked && <p>{asked}</p>}
      {card}
    </AiMessage>
  )
}

function wordsOf({ message, pending }: MessageItem, isInCard: boolean) {
  const { question } = message
  const steps = question?.questions ?? []
  const told = isInCard ? steps.map((step) => step.text) : []
  // The card shows a single question as its title.
  const isTitle = isInCard && pending && steps.length === 0
  return {
    asked: question && !isTitle ? withoutQuestions(question.text, told) : '',
    text: withoutQuestions(localizeNoteTimes(message.text?.trim() ?? ''), [
      question?.text ?? null,
      ...told,
    ]),
  }
}
