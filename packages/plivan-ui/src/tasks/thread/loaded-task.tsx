import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useEffect, useMemo } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { BrandGapsLine } from '../../brands/entry/brand-gaps.tsx'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { SheetBody } from '../../kit/layers/sheet.tsx'
import { cn } from '../../lib/cn.ts'
import { unreadIn } from '../../work/reading/unread-in.ts'
import { useTaskState } from '../../work/record/shared-task.ts'
import { answerFiles } from '../compose/drafts/kept-drafts.ts'
import { useDraftsOf } from '../compose/drafts/use-drafts-of.ts'
import { TicketHeader } from '../compose/head/ticket-header.tsx'
import { roundJobsOf } from '../model/jobs/round-jobs.ts'
import { MeBubble, MeMessage } from '../parts/bubbles.tsx'
import { THREAD_COPY } from '../parts/thread-copy.ts'
import type { PlacePieces } from '../parts/thread-parts.ts'
import { usePlanPressed } from '../plan/approve-plan.ts'
import { placeAnswers } from '../results/thread/place-answers.tsx'
import { placeJobResults } from '../results/thread/place-job-results.tsx'
import { placeResults } from '../review/thread/place-results.tsx'
import { placeReviewNotes, placeVerdicts } from '../review/thread/place-verdicts.tsx'
import { ReviewPending } from '../review/thread/review-pending.tsx'
import { useJobRows, useSheetSnapshots } from '../state/use-job-rows.ts'
import { buildTaskThread } from './assembly/build-thread.ts'
import type { ThreadEntry } from './assembly/thread-entry.ts'
import { ChatQuestion } from './chat-question.tsx'
import { COLUMN } from './column.ts'
import { useEditRequest } from './edit-request.ts'
import { useForgetSent } from './forget-sent.ts'
import { useRestoredTarget } from './forget-target.ts'
import { useKeyEntry } from './key-entry.ts'
import { ChatProductChips } from './products/product-chips.tsx'
import { placeRun, RUN_KEY } from './run/place-run.tsx'
import { TaskThread } from './task-thread.tsx'
import { ThreadDock } from './thread-dock.tsx'
import { useThreadScroll } from './thread-scroll.ts'
import { ThreadStatus } from './thread-status.tsx'
import { useThreadActions } from './use-thread-actions.ts'

/**
 * The functions that place pieces among the messages. Pieces with the same time keep the order of
 * this list.
 */
const PIECES: readonly PlacePieces[] = [
  placeRun,
  placeResults,
  placeJobResults,
  placeAnswers,
  placeVerdicts,
  placeReviewNotes,
]

interface LoadedTaskProps {
  snapshot: TicketSnapshot
  resumeAt: number | null
  onClose: () => void
}

export function LoadedTask({ snapshot, resumeAt, onClose }: LoadedTaskProps) {
  const { ticket, plans } = snapshot
  const record = useTaskState(ticket.id)
  const rows = useJobRows(ticket)
  const { jobs, isReading } = useSheetSnapshots(rows)
  const roundJobs = useMemo(() => roundJobsOf(plans, rows, jobs), [plans, rows, jobs])
  const files = useDraftsOf(answerFiles(ticket.id))
  const actions = useThreadActions(snapshot, files, roundJobs)
  const source = useMemo(
    () => ({ snapshot, record, rows, jobs, isReading }),
    [snapshot, record, rows, jobs, isReading],
  )
  const thread = useMemo(
    () =>
      buildTaskThread(
        source,
        PIECES.flatMap((place) => place(source)),
      ),
    [source],
  )
  const jobResults = useMemo(
    () => Object.values(jobs).flatMap((job) => job.ticket.variants),
    [jobs],
  )
  const { body, content } = useThreadScroll(ticket.id, resumeAt)
  useMarkRead(ticket.id)
  useKeyEntry(ticket.id)
  // Must come before `useRestoredTarget`, which asks whether there is unsent text.
  useForgetSent(snapshot)
  useRestoredTarget(ticket.id)
  // Must follow `useRestoredTarget`, because it checks what the unsent text is about.
  useEditRequest(source)

  const isArchived = ticket.archivedAt !== null
  // While a plan is being approved, a change of product would come too late for the paid run.
  const isApproving = usePlanPressed(ticket.id)
  const { status } = thread
  const part = { ...source, roundJobs, disabled: isArchived }
  return (
    <>
      <TicketHeader ticket={ticket} status={status} onClose={onClose} />
      <BrandGapsLine ticket={ticket} />
      <SheetBody
        ref={body}
        // Keeps focused elements above the foot, except for the message box: it is part of the
        // foot, and each typed letter would scroll the chat.
        className="scroll-pb-48 [scrollbar-gutter:stable_both-edges] has-[[data-slot=followup-composer]_textarea:focus]:scroll-pb-0"
      >
        <div ref={content} className={cn(COLUMN, 'flex flex-1 flex-col gap-4 py-6')}>
          <TaskThread
            thread={thread}
            view={{
              snapshot,
              jobResults,
              disabled: isArchived,
              productChips: !isArchived && (
                <ChatProductChips
                  snapshot={snapshot}
                  changing={actions.changingProduct || isApproving}
                  onChange={(chosen) => void actions.changeProduct(chosen)}
                />
              ),
              questionCard: actions.stepper && (
                <ChatQuestion
                  snapshot={snapshot}
                  actions={actions}
                  files={files}
                  keys="page"
                  disabled={isArchived}
                />
              ),
            }}
          />
          <ApprovingBubble ticketId={ticket.id} entries={thread.items} />
          <ReviewPending {...part} />
          <ThreadStatus
            snapshot={snapshot}
            status={status}
            roundJobs={roundJobs}
            rows={rows}
            runIsTold={thread.items.at(-1)?.key === RUN_KEY}
            aborting={actions.aborting}
            onStop={() => void actions.abort()}
          />
        </div>
        {!isArchived && <ThreadDock part={part} status={status} actions={actions} />}
      </SheetBody>
    </>
  )
}

/** Marks updates in the open chat and its jobs as read as soon as they arrive. */
function useMarkRead(ticketId: string) {
  const unread = usePlivan(useShallow((state) => unreadIn(ticketId, state)))
  useEffect(() => {
    for (const id of unread) void usePlivan.getState().markRead(id)
  }, [unread])
}

interface ApprovingBubbleProps {
  ticketId: string
  entries: readonly ThreadEntry[]
}

/** Shows the approval of a plan while it is being sent, until the server has recorded it. */
function ApprovingBubble({ ticketId, entries }: ApprovingBubbleProps) {
  const isPressed = usePlanPressed(ticketId)
  const latest = entries.findLast(({ kind }) => kind === 'plan' || kind === 'press')
  // Continuing or repeating a run is no new approval.
  if (!isPressed || latest?.kind !== 'plan' || latest.plan.status !== 'proposed') return null
  return (
    <MeMessage sending>
      <MeBubble>{THREAD_COPY.approveRun}</MeBubble>
    </MeMessage>
  )
}
