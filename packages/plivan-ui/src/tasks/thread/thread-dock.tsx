import { CreditsStrip } from '../../account/entry/credits-strip.tsx'
import { cn } from '../../lib/cn.ts'
import { AdChangeBar, waitsWithAdChange } from '../../suggestions/entry/ad-change-bar.tsx'
import type { TaskStatus } from '../../work/reading/chat-status.ts'
import { FollowupComposer } from '../compose/followup/followup-composer.tsx'
import { gateNoteTargets } from '../model/jobs/round-jobs.ts'
import type { ThreadPartProps } from '../parts/thread-slots.ts'
import { ApprovalBar } from '../plan/approval-bar.tsx'
import { APPROVAL_COPY } from '../plan/approval-copy.ts'
import { approvalOf } from '../plan/approval-stage.ts'
import { PutOffLine } from '../plan/put-off-line.tsx'
import { focusMessageBox } from '../review/words/focus-words.ts'
import { COLUMN } from './column.ts'
import { JobLockLine } from './job-lock-line.tsx'
import { SLOTS } from './slots.ts'
import type { ThreadActions } from './use-thread-actions.ts'

interface ThreadDockProps {
  part: ThreadPartProps
  status: TaskStatus
  actions: ThreadActions
}

/** Stays at the foot of a chat: the decision that it waits for, above the message box. */
export function ThreadDock({ part, status, actions }: ThreadDockProps) {
  const { snapshot, roundJobs } = part
  const { ticket } = snapshot
  const { mode, lock, question, stepper, selected, sending, reviewing, submit } = actions
  const subject = SLOTS.useSubject(part)
  const approval = approvalOf(snapshot, status)
  const isPutOff = approval?.stage === 'plan' && ticket.laterAt != null
  const isAtGate = gateNoteTargets(snapshot, roundJobs).length > 0
  const head = isPutOff ? (
    <PutOffLine ticketId={ticket.id} />
  ) : waitsWithAdChange(ticket) ? (
    <AdChangeBar ticket={ticket} />
  ) : approval ? (
    <ApprovalBar
      key={approval.plan.id}
      snapshot={snapshot}
      plan={approval.plan}
      stage={approval.stage}
    />
  ) : (
    isAtGate && <SLOTS.GateBar {...part} />
  )
  return (
    <div
      className={cn(
        COLUMN,
        'sticky bottom-0 z-1 flex flex-col gap-2 bg-(--surface,var(--color-bg-2)) pb-4',
        // What scrolls away below it fades out.
        'before:absolute before:inset-x-0 before:bottom-full before:h-4 before:bg-linear-to-t before:from-(--surface,var(--color-bg-2)) before:to-transparent',
      )}
    >
      <CreditsStrip onClosed={() => focusMessageBox(ticket.id)} />
      {lock === 'job' && <JobLockLine ticket={ticket} />}
      <FollowupComposer
        ticket={ticket}
        mode={mode}
        lock={lock}
        question={question}
        selectedCount={selected.length}
        sending={sending || reviewing}
        placeholder={
          subject?.placeholder ?? (approval?.stage === 'plan' ? APPROVAL_COPY.change : undefined)
        }
        edit={subject ?? undefined}
        head={head}
        onFiles={stepper?.current.type === 'attach' ? stepper.addFiles : undefined}
        onSubmit={submit}
      />
    </div>
  )
}
