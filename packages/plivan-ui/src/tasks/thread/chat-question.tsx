import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { DraftsHandle } from '../compose/drafts/use-drafts-of.ts'
import type { CardKeys } from '../questions/key-rules.ts'
import { QuestionStepper } from '../questions/question-stepper.tsx'
import type { ThreadActions } from './use-thread-actions.ts'

interface ChatQuestionProps {
  snapshot: TicketSnapshot
  actions: ThreadActions
  files: DraftsHandle
  keys: CardKeys
  disabled: boolean
}

/** The card with the current question of a chat or a job. */
export function ChatQuestion({ snapshot, actions, files, keys, disabled }: ChatQuestionProps) {
  const { question, stepper, sending, aborting, submit, abort } = actions
  if (!question || !stepper) return null
  // A run that stopped to ask a question cannot continue without an answer.
  const canSkip = snapshot.ticket.execution.status !== 'waiting_input'
  return (
    <QuestionStepper
      message={question}
      stepper={stepper}
      keys={keys}
      locked={sending}
      disabled={disabled}
      aborting={aborting}
      onSkip={canSkip ? () => void stepper.skip() : undefined}
      onAbort={() => void abort()}
      onSubmit={submit}
      attachments={files}
    />
  )
}
