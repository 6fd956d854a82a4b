import { type ReactNode, useRef } from 'react'
import { useUiStore } from '../../frame/ui-store.ts'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { useBoxSize } from '../../kit/watch/box-size.ts'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { useGeneratingCounts } from '../../work/jobs/generating-counts.ts'
import { GENERATING_PANEL_ID, GENERATING_PILL_ID } from '../../work/jobs/generating-ids.ts'
import { pillParts } from './pill-parts.ts'

const COPY = {
  show: 'Show what is being made',
  hide: 'Hide what is being made',
}

const MARKS: Record<ReturnType<typeof pillParts>[number]['id'], ReactNode> = {
  generating: <Spinner size="sm" />,
  answer: <StatusDot tone="amber" />,
  review: <StatusDot tone="blue" />,
  failed: <StatusDot tone="red" />,
}

/** The operator's work in progress as counts, such as "2 generating". */
export function GeneratingPill() {
  const open = useUiStore((ui) => ui.generatingOpen)
  const place = useRef<HTMLDivElement>(null)
  const { width } = useBoxSize(place)
  const parts = pillParts(useGeneratingCounts(), width)

  return (
    // Fills the room that the other tools leave, even while there is nothing to show.
    <div ref={place} className="flex min-w-0 flex-1 justify-end">
      {parts.some(({ fits }) => fits) && (
        <button
          type="button"
          id={GENERATING_PILL_ID}
          title={open ? COPY.hide : COPY.show}
          aria-expanded={open}
          aria-controls={open ? GENERATING_PANEL_ID : undefined}
          data-state={open ? 'open' : 'closed'}
          data-testid="generating-pill"
          onClick={() => useUiStore.getState().toggleGenerating()}
          className="flex h-9 gap-x-2.5 rounded-pill bg-bg-2 px-2.5 text-13 font-medium whitespace-nowrap text-ink-2 tabular-nums shadow-edge transition-colors duration-micro hover:text-ink-1"
        >
          {parts.map(({ id, count, word, title, fits }) => (
            <span
              key={id}
              title={title}
              data-testid={`generating-pill-${id}`}
              className={cn(
                fits ? 'flex items-center gap-1.5' : 'sr-only',
                id === 'answer' && 'text-amber-text',
              )}
            >
              {MARKS[id]}
              {`${num(count)} ${word}`}
            </span>
          ))}
        </button>
      )}
    </div>
  )
}
