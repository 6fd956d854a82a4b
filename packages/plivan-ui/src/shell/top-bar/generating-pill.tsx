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

/** How wide the tools must be for one, two, three and four counts to keep their words. */
const WORDS_FIT = [
  '@max-[330px]/tools:sr-only',
  '@max-[430px]/tools:sr-only',
  '@max-[495px]/tools:sr-only',
  '@max-[590px]/tools:sr-only',
]

/** What the service is doing for the operator, in a word each. */
export function GeneratingPill() {
  const { generating, toAnswer, toReview, failed } = useGeneratingCounts()
  const open = useUiStore((ui) => ui.generatingOpen)
  const parts = [
    { id: 'generating', count: generating, word: 'generating', mark: <Spinner size="sm" /> },
    { id: 'answer', count: toAnswer, word: 'to answer', mark: <StatusDot tone="amber" /> },
    { id: 'review', count: toReview, word: 'to review', mark: <StatusDot tone="blue" /> },
    { id: 'failed', count: failed, word: 'failed', mark: <StatusDot tone="red" /> },
  ].filter(({ count }) => count > 0)
  if (parts.length === 0) return null

  return (
    <button
      type="button"
      id={GENERATING_PILL_ID}
      title={open ? COPY.hide : COPY.show}
      aria-expanded={open}
      aria-controls={open ? GENERATING_PANEL_ID : undefined}
      data-state={open ? 'open' : 'closed'}
      data-testid="generating-pill"
      onClick={() => useUiStore.getState().toggleGenerating()}
      // In a small window it gives way before any other tool. A count without room goes to the next
      // line, which does not show.
      className="mr-1 flex h-9 min-w-0 shrink-999 flex-wrap justify-center gap-x-3 overflow-hidden rounded-pill bg-bg-2 px-3 text-13 font-medium whitespace-nowrap text-ink-2 tabular-nums shadow-edge transition-colors duration-micro hover:text-ink-1"
    >
      {parts.map(({ id, count, word, mark }) => (
        <span
          key={id}
          data-testid={`generating-pill-${id}`}
          className={cn('flex h-9 items-center gap-1.5', id === 'answer' && 'text-amber-text')}
        >
          {mark}
          <span>
            {count}
            <span className={WORDS_FIT[parts.length - 1]}> {word}</span>
          </span>
        </span>
      ))}
    </button>
  )
}
