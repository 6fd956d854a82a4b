import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { Fragment } from 'react'
import { useInRouterContext, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Chip } from '../../kit/fields/chip.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { useRetryFailed } from './again/retry-failed.ts'
import { countParts, type FinalCounts } from './final-counts.ts'
import { RESULTS_COPY } from './results-copy.ts'

const COPY = RESULTS_COPY.final
const RETRY = RESULTS_COPY.retry

const MARKS = { green: '✓ ', amber: '⚠ ' }

interface FinalRowProps {
  ticket: Ticket
  counts: FinalCounts
  /** Whether the overview above already shows the counts. */
  counted?: boolean
  disabled?: boolean
  /** Whether the summary of the round is open. */
  open: boolean
  onOpenChange: (open: boolean) => void
  /** Whether there is a summary to open. */
  hasMore: boolean
}

/** The last row of a finished round: its counts, and what can be done next. */
export function FinalRow(props: FinalRowProps) {
  const { ticket, counts, counted = false, disabled = false, open, onOpenChange, hasMore } = props
  const { can, failed, again, noun, credits, busy, retry } = useRetryFailed(ticket)
  // A single missing video has its own button, which is enough unless several jobs have failed.
  const canRetry = can && (again !== 1 || failed > 1)
  const leadsToLibrary = useInRouterContext() && counts.ready > 0
  if (counted && !canRetry && !leadsToLibrary && !hasMore) return null
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 text-13">
      {!counted && (
        <span className="flex flex-wrap gap-x-1.5">
          {countParts(counts).map(({ key, text, tone }, place) => (
            <Fragment key={key}>
              {place > 0 && <span className="text-ink-4">·</span>}
              <span
                className={cn(
                  tone && 'font-semibold',
                  tone === 'green' && 'text-green-text',
                  tone === 'amber' && 'text-amber-text',
                )}
              >
                {tone && MARKS[tone]}
                {text}
              </span>
            </Fragment>
          ))}
        </span>
      )}
      <span className="ml-auto flex flex-wrap items-center gap-2">
        {canRetry && (
          <Button
            size="sm"
            cost={credits > 0 ? num(credits) : undefined}
            title={again === null ? RETRY.retryHint : RETRY.againHint}
            disabled={disabled || busy}
            onClick={retry}
          >
            <Icon name="refresh" />
            {again === null ? RETRY.retry : RETRY.again(again, noun)}
          </Button>
        )}
        {leadsToLibrary && <LibraryChip />}
        {hasMore && (
          <Button
            size="sm"
            variant="ghost"
            aria-expanded={open}
            onClick={() => onOpenChange(!open)}
          >
            {open ? `${COPY.hide} ▴` : `${COPY.summary} ▾`}
          </Button>
        )}
      </span>
    </div>
  )
}

function LibraryChip() {
  const navigate = useNavigate()
  return (
    <Chip icon={<Icon name="arrow-right" />} onClick={() => void navigate(ROUTES.libraryWhole)}>
      {COPY.library}
    </Chip>
  )
}
