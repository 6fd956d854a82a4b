import { useUiStore } from '../../frame/ui-store.ts'
import { Spinner } from '../../kit/spinner.tsx'
import { StatusDot } from '../../kit/status-dot.tsx'
import { cn } from '../../lib/cn.ts'
import { useGeneratingCounts } from '../../tasks/entry/generating-counts.ts'
import { GENERATING_PANEL_ID, GENERATING_PILL_ID } from '../../tasks/entry/generating-ids.ts'

const COPY = {
  show: 'Show what is being made',
  hide: 'Hide what is being made',
}

/** The counts in their order. A word's width is in px, with the space before it. */
const PARTS = [
  {
    id: 'generating',
    key: 'generating',
    word: 'generating',
    width: 71,
    mark: <Spinner size="sm" />,
  },
  {
    id: 'answer',
    key: 'toAnswer',
    word: 'to answer',
    width: 65,
    mark: <StatusDot tone="amber" />,
  },
  { id: 'review', key: 'toReview', word: 'to review', width: 61, mark: <StatusDot tone="blue" /> },
  { id: 'failed', key: 'failed', word: 'failed', width: 39, mark: <StatusDot tone="red" /> },
] as const

/** What the service is doing for the operator, in a word each. */
export function GeneratingPill() {
  const counts = useGeneratingCounts()
  const open = useUiStore((ui) => ui.generatingOpen)
  const parts = PARTS.map((part) => ({ ...part, count: counts[part.key] })).filter(
    ({ count }) => count > 0,
  )
  if (parts.length === 0) return null

  return (
    // Takes the room that the other tools leave, by which the pill decides what it says.
    <div className="@container flex min-w-0 flex-1 justify-end">
      <button
        type="button"
        id={GENERATING_PILL_ID}
        title={open ? COPY.hide : COPY.show}
        aria-expanded={open}
        aria-controls={open ? GENERATING_PANEL_ID : undefined}
        data-state={open ? 'open' : 'closed'}
        data-testid="generating-pill"
        onClick={() => useUiStore.getState().toggleGenerating()}
        // A count without room goes to the next line, which does not show.
        className="flex h-9 min-w-0 flex-wrap justify-center gap-x-2.5 overflow-hidden rounded-pill bg-bg-2 px-2.5 text-13 font-medium whitespace-nowrap text-ink-2 tabular-nums shadow-edge transition-colors duration-micro hover:text-ink-1"
      >
        {parts.map(({ id, count, word, mark }, place) => (
          <span
            key={id}
            data-testid={`generating-pill-${id}`}
            className={cn('flex h-9 items-center', id === 'answer' && 'text-amber-text')}
          >
            {mark}
            <span className="pl-1.5">{count}</span>{' '}
            <span
              className="overflow-hidden"
              // Nothing or all of it.
              style={{
                maxWidth: `clamp(0px, (100cqi - ${roomForWord(parts, place)}px) * 999, 80px)`,
              }}
            >
              <span className="pl-1">{word}</span>
            </span>
          </span>
        ))}
      </button>
    </div>
  )
}

/** How wide the pill is with all its counts and the words up to that place, in px. */
function roomForWord(parts: readonly { count: number; width: number }[], place: number) {
  const ends = 15
  const counts = parts.map(({ count }) => 23 + 8.5 * String(count).length)
  const words = parts.slice(0, place + 1).map(({ width }) => width)
  return [...counts, ...words].reduce((sum, width) => sum + width, ends)
}
