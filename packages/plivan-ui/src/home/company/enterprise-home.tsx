import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { useRef, useState } from 'react'
import { useCredits } from '../../account/entry/credits.ts'
import { useMetaExpired } from '../../campaigns/entry/meta-expired.tsx'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { META_ROW_ID } from '../../data/entry/attention-row.ts'
import { lazyPart } from '../../frame/lazy-part.tsx'
import { PIECES_COPY } from '../../kit/copy/pieces-copy.ts'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { cn } from '../../lib/cn.ts'
import { prefersReducedMotion } from '../../lib/reduced-motion.ts'
import { useConnections } from '../../settings/entry/connections.ts'
import { useAutonomy } from '../../suggestions/entry/autonomy.ts'
import { useSuggestions } from '../../suggestions/entry/suggestions.ts'
import { useFirstRun } from '../entry/use-first-run.ts'
import { Attention } from './attention.tsx'
import { PickDialogs } from './board/pick-dialogs.tsx'
import { TasksBoard } from './board/tasks-board.tsx'
import { useDailyPicks } from './board/use-daily-picks.ts'
import { COMPANY_COPY, START_COPY } from './company-copy.ts'
import { HomeCreate2 } from './create-field.tsx'
import { DoneLog } from './done-log.tsx'
import { useHomeNumbers } from './home-metrics.ts'
import { BehindTheNumbers } from './numbers/behind-the-numbers.tsx'
import { ConnectForNumbers } from './numbers/connect-for-numbers.tsx'
import { HomeKeyMetrics } from './numbers/key-metrics.tsx'
import { MetricChartCard } from './numbers/metric-chart.tsx'
import { Running } from './running.tsx'
import { StartHere } from './start/start-here.tsx'
import { useHomeTasks } from './use-home-tasks.ts'

const AddFirstProduct = lazyPart(
  async () => (await import('./start/add-first-product.tsx')).AddFirstProduct,
)

const DAY: Intl.DateTimeFormatOptions = { weekday: 'long', month: 'long', day: 'numeric' }

/**
 * The company's Home: the shop's figures, what waits for the operator, and suggestions for the ads.
 */
export function EnterpriseHome() {
  const page = useRef<HTMLDivElement>(null)
  const connections = useConnections()
  const firstRun = useFirstRun({ connections })
  const { balance } = useCredits()
  const metrics = useHomeNumbers()
  /**
   * Undefined until the dialog first opens. Kept here, so that the dialog stays open when a
   * finished video removes the first steps.
   */
  const [adding, setAdding] = useState<boolean>()
  const name = usePlivan(({ session }) => session?.user.name.trim().split(/\s/)[0] ?? '')

  return (
    // The columns depend on the width of the page, because the assistant may cover a part of the
    // window.
    <PageInner ref={page} width="wide" className="@container">
      <header className="flex flex-wrap items-center gap-x-8 gap-y-3">
        <div className="min-w-60 flex-1 whitespace-nowrap">
          <h1 className="truncate text-24 font-semibold">
            {COMPANY_COPY.greeting(metrics.greeting, name)}
          </h1>
          <p className="text-14 text-ink-3">
            {firstRun.startHere ? START_COPY.sub : metrics.now.toLocaleDateString(undefined, DAY)}
          </p>
        </div>
        {!firstRun.startHere && <HomeCreate2 page={page} />}
      </header>
      {!firstRun.ready && <MorningLoading />}
      {firstRun.startHere && (
        <StartHere
          firstRun={firstRun}
          creditsBalance={balance}
          onAddProduct={() => setAdding(true)}
        />
      )}
      {adding !== undefined && <AddFirstProduct open={adding} onClose={() => setAdding(false)} />}
      {/* Shows neither the first steps nor the figures until it is known which of them the
          company needs. */}
      {firstRun.ready && !firstRun.startHere && (
        <Morning metrics={metrics} meta={connections?.meta} />
      )}
    </PageInner>
  )
}

/**
 * As tall as the content that replaces it. Appears after a short delay, because most responses
 * arrive quickly.
 */
const MorningLoading = () => (
  <div
    role="status"
    aria-label={COMPANY_COPY.numbers.loading}
    aria-busy
    className="mt-8 grid animate-[fade-in_220ms_400ms_both] grid-cols-2 gap-3"
  >
    <Skeleton className="col-span-2 h-20 rounded-14" />
    <Skeleton className="h-75 rounded-14" />
    <Skeleton className="h-75 rounded-14" />
  </div>
)

interface MorningProps {
  metrics: ReturnType<typeof useHomeNumbers>
  /** Undefined while the connection is unknown. */
  meta: MetaConnection | undefined
}

function Morning({ metrics, meta }: MorningProps) {
  const autonomy = useAutonomy()
  const picks = useDailyPicks(autonomy)
  const board = useRef<HTMLElement>(null)
  const tasks = useHomeTasks()
  const reading = useSuggestions()
  const { analytics, adapter } = metrics
  const isExpired = useMetaExpired('home', meta, metrics.errorCode)
  const hasMeta = !isExpired && (!meta || meta.status === 'connected')
  // The notice about an expired connection already has the button that connects Meta again.
  const withoutMeta = metrics.attentionWithoutMeta.filter(
    ({ id }) => !isExpired || id !== META_ROW_ID,
  )
  const lacksNumbers = isExpired || (!hasMeta && metrics.status !== 'ready')

  function showPicks() {
    picks.setBoardOpen(true)
    board.current?.scrollIntoView({ behavior: prefersReducedMotion() ? 'instant' : 'smooth' })
  }

  return (
    <>
      {lacksNumbers ? (
        <ConnectForNumbers expired={isExpired ? meta : undefined} />
      ) : (
        <HomeKeyMetrics metrics={metrics} />
      )}
      <div
        className={cn(
          'mt-3 grid gap-3',
          !lacksNumbers && 'grid-cols-[minmax(0,1fr)_minmax(0,580px)] @max-[1052px]:grid-cols-1',
        )}
      >
        {!lacksNumbers && <MetricChartCard chart={analytics.chart} status={metrics.status} />}
        <Attention
          className="@max-[1052px]:order-first"
          tickets={tasks.need}
          making={tasks.making}
          rows={hasMeta ? metrics.attention : withoutMeta}
          isRead={tasks.state === 'ready'}
          onLater={(id) => void adapter.putOffAttention(id)}
          onPicks={showPicks}
        >
          {tasks.state === 'error' && (
            <ErrorState
              title={COMPANY_COPY.attention.boardFailed}
              message={tasks.error}
              code={tasks.errorCode}
              retryLabel={PIECES_COPY.notice.retry}
              onRetry={() => void tasks.reload()}
              retrying={tasks.reloading}
              className="mt-2"
            />
          )}
        </Attention>
      </div>
      <TasksBoard
        ref={board}
        autonomy={autonomy}
        picks={picks}
        hasMeta={hasMeta}
        reading={reading.status}
        instead={
          hasMeta &&
          autonomy.daily.length === 0 &&
          reading.status !== 'ready' && <PicksReading {...reading} />
        }
      />
      <Running tickets={tasks.running} running={metrics.running} />
      {metrics.status === 'ready' && <BehindTheNumbers analytics={analytics} />}
      {metrics.status === 'loading' && !lacksNumbers && (
        <Skeleton className="mt-8 h-80 rounded-14" />
      )}
      <DoneLog
        log={autonomy.log}
        meta={autonomy.logMeta}
        busy={picks.busy}
        onReceipt={(entry) => picks.open({ type: 'receipt', entry })}
        onUndo={({ id }) => void picks.undo(id)}
      />
      <PickDialogs autonomy={autonomy} picks={picks} />
    </>
  )
}

type Reading = Pick<ReturnType<typeof useSuggestions>, 'status' | 'error' | 'errorCode' | 'adapter'>

/** Shown instead of the board until the suggestions for the ads are loaded. */
const PicksReading = ({ status, error, errorCode, adapter }: Reading) =>
  status === 'error' ? (
    <ErrorState
      title={COMPANY_COPY.board.failed}
      message={error}
      code={errorCode ?? undefined}
      retryLabel={PIECES_COPY.notice.retry}
      onRetry={() => void adapter.reload()}
    />
  ) : (
    <div role="status" aria-label={COMPANY_COPY.board.reading} className="grid grid-cols-3 gap-4">
      {[1, 2, 3].map((place) => (
        <Skeleton key={place} className="h-30 rounded-14" />
      ))}
    </div>
  )
