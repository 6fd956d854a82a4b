import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { Link } from 'react-router'
import { CreditsStrip } from '../../account/entry/credits-strip.tsx'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { AdChangeBar, hasPendingAdChange } from '../../suggestions/entry/ad-change-bar.tsx'
import type { TaskStatus } from '../../work/reading/chat-status.ts'
import { parentOf } from '../../work/reading/parent-of.ts'
import { FollowupComposer } from '../compose/followup/followup-composer.tsx'
import { gateNoteTargets } from '../model/jobs/round-jobs.ts'
import { ThreadLine } from '../parts/thread-card.tsx'
import type { ThreadPartProps } from '../parts/thread-parts.ts'
import { ApprovalBar } from '../plan/approval-bar.tsx'
import { APPROVAL_COPY } from '../plan/approval-copy.ts'
import { approvalOf } from '../plan/approval-stage.ts'
import { usePlanPressed } from '../plan/approve-plan.ts'
import { laterUndo, usePutOffPressed } from '../plan/put-off.ts'
import { GateApprovalBar } from '../review/thread/gate-approval-bar.tsx'
import { useReview } from '../review/verdicts/review-desk.ts'
import { focusMessageBox } from '../review/words/focus-words.ts'
import { useWordsSubject } from '../review/words/use-words-subject.ts'
import { FOOT } from './column.ts'
import { NOW_COPY } from './now-copy.ts'
import type { ThreadActions } from './use-thread-actions.ts'

interface ThreadDockProps {
  part: ThreadPartProps
  status: TaskStatus
  actions: ThreadActions
}

/** The bottom of a chat: the pending decision, above the message box. */
export function ThreadDock({ part, status, actions }: ThreadDockProps) {
  const { snapshot, roundJobs } = part
  const { ticket } = snapshot
  const { mode, lock, question, stepper, selected, submit } = actions
  const sending = actions.sending || actions.reviewing
  const isApproving = usePlanPressed(ticket.id)
  const isAsking = useReview(ticket.id, ({ roundAsk }) => roundAsk !== null)
  // Each of these may still change what the operator would approve.
  const changing = sending || isAsking || actions.changingProduct
  const subject = useWordsSubject(part)
  const approval = approvalOf(snapshot, status)
  // Only the plan that the operator postponed stays hidden. A newer plan needs a new decision.
  const isPutOff =
    approval?.stage === 'plan' &&
    Date.parse(ticket.laterAt ?? '') >= Date.parse(approval.plan.createdAt)
  // After a failed change to the ads, the chat may offer a plan for new ads.
  const isLeftBehind = approval !== null && ticket.execution.status === 'failed'
  const isAtGate = gateNoteTargets(snapshot, roundJobs).length > 0
  const head = isPutOff ? (
    <PutOffLine ticketId={ticket.id} />
  ) : hasPendingAdChange(ticket) && !isLeftBehind ? (
    <AdChangeBar ticket={ticket} />
  ) : approval ? (
    <ApprovalBar
      key={approval.plan.id}
      snapshot={snapshot}
      plan={approval.plan}
      stage={approval.stage}
      changing={changing}
    />
  ) : (
    isAtGate && <GateApprovalBar {...part} changing={changing} />
  )
  return (
    <div className={FOOT}>
      <CreditsStrip onClosed={() => focusMessageBox(ticket.id)} />
      {lock === 'job' && <JobLockLine ticket={ticket} />}
      <FollowupComposer
        ticket={ticket}
        mode={mode}
        // A selected result accepts messages even while the chat itself is locked.
        lock={subject ? null : lock}
        question={question}
        selectedCount={selected.length}
        onNumber={stepper?.current.multiSelect ? undefined : stepper?.unpick}
        // During an approval, a message would change the plan that is being paid for.
        sending={sending || isApproving}
        placeholder={
          subject?.placeholder ?? (approval?.stage === 'plan' ? APPROVAL_COPY.change : undefined)
        }
        edit={subject ?? undefined}
        head={head}
        onFiles={!subject && stepper?.current.type === 'attach' ? stepper.addFiles : undefined}
        onSubmit={submit}
      />
    </div>
  )
}

/** Shown in a job, which accepts no messages. Links to the job's chat. */
function JobLockLine({ ticket }: { ticket: Ticket }) {
  const chat = usePlivan(({ tickets }) => parentOf(ticket, tickets))
  if (!chat) return null
  return (
    <ThreadLine icon="arrow-right">
      <span className="min-w-0 truncate">
        {NOW_COPY.partOf}{' '}
        <Link to={ROUTES.task(chat.id)} className="font-medium text-blue-text hover:underline">
          {chat.title}
        </Link>
      </span>
    </ThreadLine>
  )
}

/** Replaces the approval bar while the plan is postponed. */
function PutOffLine({ ticketId }: { ticketId: string }) {
  const isBusy = usePutOffPressed(ticketId)
  return (
    <div className="flex items-center gap-2.5 p-3 pl-4 text-14 text-ink-2">
      <Icon name="clock" size={16} className="text-ink-3" />
      <span className="min-w-0 flex-1">{APPROVAL_COPY.putOff}</span>
      <Button size="sm" disabled={isBusy} onClick={() => void laterUndo(ticketId)}>
        {APPROVAL_COPY.decideNow}
      </Button>
    </div>
  )
}
