import { EXECUTION_IN_FLIGHT, type ExecutionStatus } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { useEffect, useMemo, useState } from 'react'
import { useTicketActivity } from '../../../core/events/use-ticket-activity.ts'
import { serverTime } from '../../../core/transport/server-clock.ts'
import { AiMark } from '../../../kit/look/ai-mark.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { formatDuration } from '../../../lib/format-time.ts'
import { AiMessage } from '../../parts/agent-row.tsx'
import { StepLines } from '../../parts/step-lines.tsx'
import type { StepLineData } from '../../parts/turn-lines.ts'
import { RUN_COPY as COPY } from './run-copy.ts'
import { runLines } from './run-lines.ts'
import { type WorkingTime, workingTime } from './working-time.ts'

const SECOND_MS = 1000

/**
 * The steps and the working time of a run: all steps while it is running, and a single line
 * afterwards.
 */
export function RunWork({ ticket: { id, execution } }: { ticket: Ticket }) {
  const { events: all, feedEvents, loading, error } = useTicketActivity(id)
  // The feed receives some events a few seconds late, which would give a finished run the wrong
  // time.
  const events = EXECUTION_IN_FLIGHT.includes(execution.status) ? feedEvents : all
  const time = useMemo(() => workingTime(execution, events), [execution, events])
  const lines = useMemo(() => runLines(execution, events), [execution, events])
  if (!time) return null
  if (time.state === 'done') {
    // Only the history shows how long the run was waiting.
    if (loading || error !== null) return null
    return (
      <AiMessage mark={<Icon name="sparkle" size={14} className="text-ink-3" />}>
        <WorkedLine time={time} lines={lines} />
      </AiMessage>
    )
  }
  return (
    <AiMessage
      wide
      mark={
        <AiMark
          className={cn('size-6 rounded-7', time.state === 'working' && 'animate-gen-pulse')}
        />
      }
    >
      <WorkingLine time={time} />
      <RunLines lines={lines} status={execution.status} />
    </AiMessage>
  )
}

/** The working time of an unfinished run. */
function WorkingLine({ time }: { time: WorkingTime }) {
  const worked = formatDuration(useSecondsOf(time))
  return (
    <div className="flex flex-wrap items-baseline gap-x-3 pb-3 shadow-hairline-b">
      {time.state === 'working' ? (
        <>
          <span className="tabular-nums">{COPY.workingFor(worked)}</span>
          <span className="ml-auto text-12 text-ink-3">{COPY.leave}</span>
        </>
      ) : (
        COPY.working(worked)
      )}
    </div>
  )
}

interface RunLinesProps {
  lines: readonly StepLineData[]
  status: ExecutionStatus
}

/** The steps of a run. Screen readers announce the current one. */
function RunLines({ lines, status }: RunLinesProps) {
  const current = lines.find(({ state }) => state !== 'done')
  return (
    <>
      <StepLines lines={lines} data-status={status} />
      <output className="sr-only">
        {current && [current.words, current.hint].filter(Boolean).join(', ')}
      </output>
    </>
  )
}

interface WorkedLineProps {
  time: WorkingTime
  lines: readonly StepLineData[]
}

/** The working time of a finished run. It expands to show the steps. */
function WorkedLine({ time, lines }: WorkedLineProps) {
  const [isOpen, setOpen] = useState(false)
  const words = COPY.worked(formatDuration(time.workedMs))
  if (lines.length === 0) return <span className="text-13 text-ink-3">{words}</span>
  return (
    <>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex items-center gap-1.5 self-start rounded-4 text-13 text-ink-3 hover:text-ink-1"
      >
        {words}
        <Icon
          name="chevron-right"
          size={12}
          className={cn('transition-transform duration-micro', isOpen && 'rotate-90')}
        />
      </button>
      {isOpen && <StepLines lines={lines} />}
    </>
  )
}

/** The time that a run has worked, updated exactly when its seconds change. */
function useSecondsOf({ workedMs, since }: WorkingTime) {
  const [now, setNow] = useState(serverTime)
  useEffect(() => {
    if (since === null) return undefined
    let timer: ReturnType<typeof setTimeout> | undefined
    const wait = () => {
      const shown = workedMs + Math.max(serverTime() - since, 0)
      timer = setTimeout(tick, SECOND_MS - (shown % SECOND_MS))
    }
    const tick = () => {
      setNow(serverTime())
      wait()
    }
    /** Timers are delayed while the window is hidden. */
    const onSight = () => {
      if (document.hidden) return
      clearTimeout(timer)
      tick()
    }
    wait()
    document.addEventListener('visibilitychange', onSight)
    return () => {
      clearTimeout(timer)
      document.removeEventListener('visibilitychange', onSight)
    }
  }, [since, workedMs])
  return workedMs + (since === null ? 0 : Math.max(now - since, 0))
}
