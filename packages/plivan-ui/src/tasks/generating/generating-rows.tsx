import { type ReactNode, useLayoutEffect, useState } from 'react'
import { useUiStore } from '../../frame/ui-store.ts'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { useInfiniteSentinel } from '../../kit/tables/infinite-sentinel.ts'
import { cn } from '../../lib/cn.ts'
import { waitsForYou } from '../../work/jobs/job-status.ts'
import type { Job } from '../../work/jobs/job.ts'
import { useStartLanding } from '../../work/start/start-landing.tsx'
import { GeneratingRow } from './generating-row.tsx'
import { useLeavingRows } from './leaving-rows.ts'
import { showPart } from './shown-part.ts'
import { useSteadyRows } from './steady-rows.ts'

/** How many rows are rendered at first, and added each time the list is scrolled to its end. */
const ROWS_AT_ONCE = 50

interface GeneratingRowsProps {
  jobs: readonly Job[]
  /** Whether the note is shown, which then has the panel's only blue button. */
  hasNote: boolean
  /** The only part to show, or null for all. */
  part: string | null
  children: ReactNode
}

/** The part of the panel that scrolls: the note and a row for each piece of work. */
export function GeneratingRows({ jobs, hasNote, part, children }: GeneratingRowsProps) {
  const [limit, setLimit] = useState(ROWS_AT_ONCE)
  const { list, rows, handlers } = useSteadyRows(jobs)
  const shown = useLeavingRows(rows)
  const startLanding = useStartLanding()
  const [chosen, setChosen] = useState<string | null>(null)
  const answeredId = part === null ? openQuestionOf(jobs, chosen) : null
  // Rows move up when a question above them closes or a failure above them loses its buttons.
  const { region } = usePressGuard(tallRows(jobs, answeredId))
  const primaryId = hasNote ? null : primaryRowId(jobs)
  const end = useInfiniteSentinel({
    enabled: limit < rows.length,
    onIntersect: () => setLimit(limit + ROWS_AT_ONCE),
    root: null,
  })

  // Runs after every render, because rows are added, removed and resized.
  useLayoutEffect(() => {
    if (list.current) showPart(list.current, part)
  })

  function answer(id: string) {
    setChosen(id)
    useUiStore.getState().openGenerating()
  }

  return (
    <div
      ref={list}
      className={cn(
        'relative min-h-0 scrollbar-gutter-stable transition-[height] duration-panel [interpolate-size:allow-keywords] [overflow-anchor:none] motion-reduce:transition-none',
        part === null ? 'overflow-y-auto' : 'overflow-hidden',
      )}
      {...handlers}
      {...region}
    >
      {children}
      <ul className="pb-1">
        {shown.slice(0, limit).map(({ job, isLeaving }, place) => (
          <GeneratingRow
            key={job.id}
            job={job}
            // The note takes the first place.
            place={hasNote ? place + 1 : place}
            isLeaving={isLeaving}
            isPrimary={job.id === primaryId}
            isQuestionOpen={job.id === answeredId}
            wasChosen={job.id === chosen}
            onAnswer={() => answer(job.id)}
            startLanding={startLanding}
          />
        ))}
      </ul>
      <div ref={end} />
    </div>
  )
}

/** One question is open at a time: the one that the operator chose, or else the first. */
function openQuestionOf(jobs: readonly Job[], chosen: string | null) {
  const asking = jobs.filter(({ question }) => question !== null)
  return (asking.find(({ id }) => id === chosen) ?? asking[0])?.id ?? null
}

/**
 * The row whose button stands out: the first that waits for the operator, or else the first
 * failure.
 */
function primaryRowId(jobs: readonly Job[]) {
  const waiting = jobs.find(({ status, waitsAt }) => waitsForYou(status) || waitsAt !== null)
  return (waiting ?? jobs.find(({ status }) => status === 'failed'))?.id ?? null
}

/** Identifies the rows that are taller than the others. */
const tallRows = (jobs: readonly Job[], answeredId: string | null) =>
  jobs
    .filter(({ id, status }) => id === answeredId || status === 'failed')
    .map(({ id, question }) => `${id} ${question?.messageId} ${question?.step}`)
    .toSorted()
    .join()
