import { type ComponentProps, type MouseEvent, useEffect } from 'react'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { type UiState, useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { Badge, badgeVariants } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { GENERATING_COPY as COPY } from '../../work/jobs/generating-copy.ts'
import { jobCounts } from '../../work/jobs/generating-counts.ts'
import {
  GENERATING_FOLD_ID,
  GENERATING_PANEL_ID,
  GENERATING_PILL_ID,
} from '../../work/jobs/generating-ids.ts'
import { jobsHead } from '../../work/jobs/job-words.ts'
import type { Job } from '../../work/jobs/job.ts'
import type { ReviewQueue } from '../../work/results/review-queue.ts'
import './generating-panel.css'
import { foldGeneratingToPill } from './fold-panel.ts'
import { GeneratingNote } from './generating-note.tsx'
import { GeneratingRows } from './generating-rows.tsx'

interface OpenPanelProps extends ComponentProps<'section'> {
  jobs: readonly Job[]
  queue: ReviewQueue
  /** False while the panel is folding. */
  isOpen: boolean
}

/**
 * How long a panel ignores presses after it has opened automatically, since they may be meant for
 * the page below.
 */
const OPENED_ITSELF_MOMENT_MS = 600

export function OpenPanel({ jobs, queue, isOpen, className, ...rest }: OpenPanelProps) {
  const isNoteHidden = useUiStore((ui) => ui.generatingNoteHidden)
  const hasNote = queue.videos.length > 0 && !isNoteHidden
  const part = useUiStore((ui) => ui.generatingPart)
  const { region } = usePressGuard('', part === null ? undefined : OPENED_ITSELF_MOMENT_MS)
  useEffect(focusFromPill, [])
  const head = jobsHead(jobs)
  const hasMore = part !== null && jobs.length + (hasNote ? 1 : 0) > 1

  return (
    <section
      id={GENERATING_PANEL_ID}
      aria-label={COPY.region}
      data-state={isOpen ? 'open' : 'closed'}
      className={cn(
        'z-40 flex max-h-[min(680px,calc(100dvh-var(--from)-32px))] origin-top-right flex-col rounded-lg bg-bg-5 shadow-pop [--surface:var(--color-bg-5)]',
        'data-[state=closed]:pointer-events-none data-[state=closed]:animate-[generating-out_150ms_both] data-[state=open]:animate-pop-in',
        className,
      )}
      {...region}
      {...rest}
    >
      <header className="flex h-10 shrink-0 items-center gap-2 pr-2 pl-4">
        <h2 className="text-14 font-semibold">{head.text}</h2>
        {hasMore ? (
          <button
            type="button"
            title={COPY.showAll}
            aria-label={COPY.showAllOf(jobs.length)}
            onClick={showAll}
            className={badgeVariants(
              'neutral',
              'tag',
              'rounded-pill pr-1 transition-colors duration-micro hover:bg-glass-3 hover:text-ink-1',
            )}
          >
            {num(head.count)}
            <Icon name="chevron-down" />
          </button>
        ) : (
          head.count > 0 && (
            <Badge title={head.title} className="rounded-pill">
              {num(head.count)}
              <span className="sr-only">, {head.title}</span>
            </Badge>
          )
        )}
        <Button
          id={GENERATING_FOLD_ID}
          variant="ghost"
          size="icon-sm"
          title={COPY.fold}
          aria-label={COPY.fold}
          // Keeps the focus in the field that the operator is writing in.
          onMouseDown={(event) => event.preventDefault()}
          onClick={foldGeneratingToPill}
          className="ml-auto"
        >
          <Icon name="chevron-up" />
        </Button>
      </header>
      <GeneratingRows jobs={jobs} hasNote={hasNote} part={part}>
        {hasNote && <GeneratingNote queue={queue} />}
      </GeneratingRows>
      <footer className="flex h-9 shrink-0 items-center justify-between px-4 text-12 text-ink-3 shadow-hairline-t">
        <Link to={ROUTES.libraryWhole} className="font-medium text-ink-2 hover:text-ink-1">
          {COPY.foot.openLibrary}
        </Link>
        {jobCounts(jobs).generating > 0 && COPY.foot.leave}
      </footer>
    </section>
  )
}

/**
 * The button disappears when pressed. If it was pressed by key, the focus moves to the fold button.
 */
function showAll({ detail }: MouseEvent) {
  useUiStore.getState().openGenerating()
  if (detail === 0) document.getElementById(GENERATING_FOLD_ID)?.focus()
}

/** `isLower` is true while the bar of an account without a plan is shown above the page. */
export function usePanelPlace(isLower: boolean) {
  const side = useUiStore(rightOffsetClass)
  return cn(
    'fixed top-[calc(var(--from)+8px)] w-[372px]',
    isLower ? '[--from:calc(var(--spacing-topbar)+40px)]' : '[--from:var(--spacing-topbar)]',
    side,
    'max-[860px]:right-3 max-[860px]:left-3 max-[860px]:w-auto',
  )
}

function rightOffsetClass({ assistantOpen, assistantWide }: UiState) {
  if (!assistantOpen) return 'right-4'
  return assistantWide
    ? 'right-[calc(var(--container-assistant-wide)+16px)]'
    : 'right-[calc(var(--container-assistant)+16px)]'
}

/** Moves the focus into a panel opened by key, because it is far behind the pill in the tab order. */
function focusFromPill() {
  const pill = document.getElementById(GENERATING_PILL_ID)
  if (pill?.matches(':focus-visible')) document.getElementById(GENERATING_FOLD_ID)?.focus()
}
