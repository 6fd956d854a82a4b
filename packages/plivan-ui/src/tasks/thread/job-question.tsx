import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { answerFiles } from '../compose/drafts/kept-drafts.ts'
import { useDraftsOf } from '../compose/drafts/use-drafts-of.ts'
import { lastAnswered } from '../model/messages/thread-items.ts'
import { AnsweredLine } from '../parts/answered-line.tsx'
import { Conversation } from '../parts/conversation.tsx'
import { ThreadLine } from '../parts/thread-card.tsx'
import { QUESTION_COPY } from '../questions/question-copy.ts'
import { ChatQuestion } from './chat-question.tsx'
import { useThreadActions } from './use-thread-actions.ts'

interface JobQuestionProps {
  /** The job's own ticket. */
  snapshot: TicketSnapshot
  label: string | null
  disabled: boolean
}

/** The open question of a job, or its last answered one. */
export function JobQuestion({ snapshot, label, disabled }: JobQuestionProps) {
  const files = useDraftsOf(answerFiles(snapshot.ticket.id))
  const actions = useThreadActions(snapshot, files)
  if (!actions.question && !actions.sending) {
    const answered = lastAnswered(snapshot)
    return answered && <AnsweredLine {...answered} job={label} />
  }
  return (
    <div className="flex flex-col gap-4">
      <ThreadLine icon="help">
        {label ? QUESTION_COPY.ofJob(label) : QUESTION_COPY.ofSomeJob}
      </ThreadLine>
      <Conversation
        snapshot={snapshot}
        questionCard={
          actions.stepper && (
            <ChatQuestion
              snapshot={snapshot}
              actions={actions}
              files={files}
              keys="focus"
              disabled={disabled}
            />
          )
        }
      />
    </div>
  )
}
