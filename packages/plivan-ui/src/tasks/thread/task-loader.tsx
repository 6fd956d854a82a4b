import { useCallback, useEffect, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { useReadWhenBack } from '../../core/reads/use-read-when-back.ts'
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
import { COLUMN } from './column.ts'
import { GoneChat } from './gone-chat.tsx'
import { SHEET_COPY as COPY } from './sheet-copy.ts'

interface TaskLoaderProps {
  id: string
  onClose: () => void
}

type Loading = { phase: 'loading' | 'missing' } | { phase: 'failed'; reason: string }

const TITLES: Record<Loading['phase'], string> = {
  loading: COPY.loading,
  missing: COPY.notFound,
  failed: COPY.loadFailed,
}

/** Reads a chat. The sheet shows it as soon as the store holds it. */
export function TaskLoader({ id, onClose }: TaskLoaderProps) {
  const [loading, setLoading] = useState<Loading>({ phase: 'loading' })
  const [attempt, setAttempt] = useState(0)

  useEffect(() => {
    let wanted = true
    const show = (next: Loading) => {
      if (wanted) setLoading(next)
    }
    usePlivan
      .getState()
      .loadTicket(id)
      .then(
        (snapshot) => snapshot ?? show({ phase: 'missing' }),
        (error: unknown) => show({ phase: 'failed', reason: errorMessage(error) }),
      )
    return () => {
      wanted = false
    }
  }, [id, attempt])
  const readAgain = useCallback(() => setAttempt((count) => count + 1), [])
  useReadWhenBack(loading.phase === 'failed', readAgain)

  return (
    <>
      <SheetHeader>
        <SheetHeaderMain>
          <SheetTitle className="sr-only">{TITLES[loading.phase]}</SheetTitle>
          {loading.phase === 'loading' && (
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
          {loading.phase === 'loading' && <TaskSkeleton />}
          {loading.phase === 'missing' && <GoneChat id={id} onClose={onClose} />}
          {loading.phase === 'failed' && (
            <ErrorState
              title={COPY.loadFailed}
              message={loading.reason}
              retryLabel={COPY.retry}
              onRetry={readAgain}
            />
          )}
        </div>
      </SheetBody>
    </>
  )
}

/** Stands where a chat is being read. */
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
