import { useEffect, useId, useRef, useState } from 'react'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { GENERATING_COPY as COPY } from '../../work/jobs/generating-copy.ts'
import type { OpenQuestion } from '../../work/questions/open-question.ts'
import { taskEvents } from '../../work/reading/chat-events.ts'
import { answerFromRow } from './answer-from-row.ts'

/** Allows one answer at a time for each chat or job. */
const answers = createOneAtATime()

interface RowQuestionProps {
  question: OpenQuestion
  /** Whether the operator has opened the question. */
  takesFocus: boolean
}

/** A question with its first options as buttons. */
export function RowQuestion({ question, takesFocus: isWanted }: RowQuestionProps) {
  const { ticketId, messageId, step, text, options } = question
  const textId = useId()
  const group = useRef<HTMLDivElement>(null)
  const takesFocus = useRef(isWanted)
  const [pressed, setPressed] = useState<string | null>(null)
  const isSending = answers.useIsRunning(ticketId)

  // The pressed button has disappeared with its question, so the next question takes the focus.
  useEffect(() => {
    if (takesFocus.current) group.current?.focus()
    takesFocus.current = false
  }, [messageId, step, text])

  async function answer(optionId: string, place: number, isByKey: boolean) {
    if (lockHolds('ad', 'task_send')) return
    const report = taskEvents(ticketId)
    const told = (outcome: string) =>
      report('generating_row_answered', { option_index: place, outcome })
    setPressed(optionId)
    // Set before sending, because the next question may be rendered before the request returns.
    takesFocus.current = isByKey
    try {
      const outcome = await answerFromRow(ticketId, messageId, optionId)
      if (outcome !== 'stale') told(outcome === 'next' ? 'next_question' : outcome)
      if (outcome !== 'next') takesFocus.current = false
    } catch (error) {
      takesFocus.current = false
      told('failed')
      showFailure(error, 'generating_row_answer', COPY.notSent)
    }
  }

  return (
    <div
      ref={group}
      role="group"
      tabIndex={-1}
      aria-labelledby={textId}
      className="relative mt-1 outline-none"
    >
      <p id={textId} dir="auto" className="line-clamp-4 text-13">
        {text}
      </p>
      {options.length > 0 && (
        <div className="mt-2 flex flex-col gap-1.5">
          {options.map(({ id, label }, place) => (
            <Button
              key={id}
              size="sm"
              title={label}
              aria-disabled={isSending}
              onClick={({ detail }) => {
                const isByKey = detail === 0
                void answers.run(ticketId, () => answer(id, place, isByKey))
              }}
              className="min-w-0 justify-start"
            >
              {isSending && pressed === id && <Spinner size="sm" tone="current" />}
              <span className="truncate">{label}</span>
            </Button>
          ))}
        </div>
      )}
    </div>
  )
}
