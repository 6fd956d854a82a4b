import { type ReactNode, useState } from 'react'
import { useInfiniteSentinel } from '../../kit/tables/infinite-sentinel.ts'
import type { Job } from '../../work/jobs/job.ts'
import { useStartLanding } from '../../work/start/start-landing.tsx'
import { GeneratingRow } from './generating-row.tsx'
import { useLeavingRows } from './leaving-rows.ts'
import { primaryRowId } from './primary-row.ts'
import { useSteadyRows } from './steady-rows.ts'

/** As many rows as are drawn at once. Others follow when the list is scrolled to its end. */
const ROWS_AT_ONCE = 50

interface GeneratingRowsProps {
  jobs: readonly Job[]
  /** The note has the panel's only blue button. */
  hasNote: boolean
  children: ReactNode
}

/** The part of the panel that scrolls: the note and a row for each piece of work. */
export function GeneratingRows({ jobs, hasNote, children }: GeneratingRowsProps) {
  const [limit, setLimit] = useState(ROWS_AT_ONCE)
  const { list, rows, handlers } = useSteadyRows(jobs)
  const shown = useLeavingRows(rows)
  const startLanding = useStartLanding()
  const primaryId = hasNote ? null : primaryRowId(jobs)
  const end = useInfiniteSentinel({
    enabled: limit < rows.length,
    onIntersect: () => setLimit(limit + ROWS_AT_ONCE),
    root: null,
  })

  return (
    <div
      ref={list}
      className="min-h-0 scrollbar-gutter-stable overflow-y-auto [overflow-anchor:none]"
      {...handlers}
    >
      {children}
      <ul>
        {shown.slice(0, limit).map(({ job, isLeaving }, place) => (
          <GeneratingRow
            key={job.id}
            job={job}
            // The note stands above them.
            place={hasNote ? place + 1 : place}
            isLeaving={isLeaving}
            isPrimary={job.id === primaryId}
            startLanding={startLanding}
          />
        ))}
      </ul>
      <div ref={end} />
    </div>
  )
}
