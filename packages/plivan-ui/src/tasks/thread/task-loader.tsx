import { useQuery } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { readHistory } from '../../core/events/ticket-history.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import {
  SheetActions,
  SheetBody,
  SheetHeader,
  SheetHeaderMain,
  SheetTitle,
} from '../../kit/layers/sheet.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { cn } from '../../lib/cn.ts'
import { jobRows } from '../../work/reading/job-rows.ts'
import { readTicket } from '../../work/reading/ticket-reading.ts'
import { FollowupComposer } from '../compose/followup/followup-composer.tsx'
import { followupWordsNow } from '../compose/followup/followup-words.ts'
import { focusFieldIn, focusComposerOf } from '../compose/followup/type-anywhere.ts'
import { COLUMN, FOOT } from './column.ts'
import { GoneChat } from './gone-chat.tsx'
import { SHEET_COPY as COPY } from './sheet-copy.ts'

interface TaskLoaderProps {
  id: string
  onClose: () => void
}

const TITLES = {
  loading: COPY.loading,
  missing: COPY.notFound,
  failed: COPY.loadFailed,
}

/** Loads a chat. The sheet shows the chat as soon as it is in the store. */
export function TaskLoader({ id, onClose }: TaskLoaderProps) {
  const queryKey = ['chat-to-open', id]
  const { data, error } = useQuery(
    {
      queryKey,
      queryFn() {
        const reading = usePlivan.getState().loadTicket(id)
        readWorkOf(id)
        return reading
      },
      staleTime: 0,
      // Not cached, because the store then holds the chat.
      gcTime: 0,
    },
    queryClient,
  )
  const [retrying, setRetrying] = useState(false)
  /**
   * Loads the chat outside the query, because a refetch would replace the error message with the
   * skeleton.
   */
  async function retry() {
    setRetrying(true)
    const found = await usePlivan
      .getState()
      .loadTicket(id)
      .catch(() => undefined)
    setRetrying(false)
    if (found !== undefined) queryClient.setQueryData(queryKey, found)
  }
  const phase = error ? 'failed' : data === null ? 'missing' : 'loading'

  return (
    <>
      <SheetHeader className="chat-head">
        <SheetHeaderMain>
          <SheetTitle className="sr-only">{TITLES[phase]}</SheetTitle>
          {phase === 'loading' && (
            <>
              <Skeleton className="h-5 w-48" />
              <Skeleton className="h-5 w-20" />
            </>
          )}
        </SheetHeaderMain>
        <SheetActions closeLabel={COPY.close} />
      </SheetHeader>
      <SheetBody>
        <div className={cn(COLUMN, 'py-6')}>
          {phase === 'loading' && <TaskSkeleton />}
          {phase === 'missing' && <GoneChat id={id} onClose={onClose} />}
          {phase === 'failed' && (
            <ErrorState
              title={COPY.loadFailed}
              message={errorMessage(error)}
              code={errorCodeOf(error)}
              retryLabel={COPY.retry}
              retrying={retrying}
              onRetry={() => void retry()}
            />
          )}
        </div>
        {phase === 'loading' && <InterimMessageBox key={id} id={id} />}
      </SheetBody>
    </>
  )
}

/**
 * Loads the work of a chat's run and jobs together with the chat. If it arrived later, the messages
 * would move.
 */
function readWorkOf(id: string) {
  const { tickets, snapshots, readTicketOnce } = usePlivan.getState()
  const chat = tickets[id]
  if (!chat) return
  // A failure can be ignored: the chat then loads the history again.
  if (chat.execution.startedAt) readHistory(id).catch(() => {})
  for (const { ticket } of jobRows(chat, tickets, snapshots)) {
    if (ticket) void readTicketOnce(ticket.id)
  }
}

/**
 * A message box for an operator who keeps typing after starting a chat. The chat's own box replaces
 * it once the chat has loaded.
 */
function InterimMessageBox({ id }: { id: string }) {
  const [isNew] = useState(() => {
    const card = usePlivan.getState().tickets[id]
    // Not shown for an older chat, where pressing Enter too early would send text from another day.
    return card !== undefined && readTicket(card).stage === 'planning'
  })
  const foot = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const here = foot.current
    // The field in which the operator was typing has disappeared with its page.
    if (here && followupWordsNow(id) && document.activeElement === document.body) focusFieldIn(here)
    return () => {
      if (here?.contains(document.activeElement)) queueMicrotask(() => focusComposerOf(id))
    }
  }, [id])

  return (
    isNew && (
      <div ref={foot} className={cn(FOOT, 'mt-auto')}>
        <FollowupComposer
          ticket={{ id }}
          mode="message"
          lock={null}
          question={null}
          selectedCount={0}
          // Prevents sending, because only the loaded chat knows what to do with the text.
          sending
          onSubmit={() => Promise.resolve(false)}
        />
      </div>
    )
  )
}

/** Shown while a chat is being loaded. */
const TaskSkeleton = () => (
  <div aria-busy aria-label={COPY.loading} className="flex flex-col gap-4">
    <Skeleton className="ml-auto h-16 w-3/5 rounded-lg" />
    <div className="flex gap-3">
      <Skeleton className="size-6 rounded-7" />
      <Skeleton className="h-48 flex-1 rounded-14" />
    </div>
    <div className="flex gap-3">
      <Skeleton className="size-6 rounded-7" />
      <Skeleton className="h-6 w-1/2" />
    </div>
  </div>
)
