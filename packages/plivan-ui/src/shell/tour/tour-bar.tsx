import { usePlatform } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { tourCopy } from './tour-copy.ts'
import { chapterStepIndices, tourChapters } from './tour-steps.ts'
import type { TourEngine } from './use-tour-engine.ts'

const COPY = tourCopy.bar

interface TourBarProps {
  engine: TourEngine
  /** The index of the current step. */
  index: number
}

/** Lists the chapters. Clicking a chapter opens its first step. */
export function TourBar({ engine, index }: TourBarProps) {
  const platform = usePlatform()
  return (
    <nav
      aria-label={COPY.label}
      data-testid="tour-bar"
      className="absolute bottom-[18px] left-1/2 flex h-11 -translate-x-1/2 items-center gap-0.5 rounded-lg bg-bg-5 px-1.5 shadow-pop [--surface:var(--color-bg-5)]"
    >
      {tourChapters(platform).map(({ id, label }) => {
        const places = chapterStepIndices(id, platform)
        const state = chapterState(places, index)
        return (
          <button
            key={id}
            type="button"
            data-testid={`tour-chapter-${id}`}
            data-state={state}
            aria-current={state === 'on' ? 'step' : undefined}
            onClick={() => engine.goChapter(id)}
            className={cn(
              'flex h-8 items-center gap-1.5 rounded-md px-2.5 text-13 font-medium whitespace-nowrap transition-colors duration-micro',
              state === 'on' ? 'bg-blue-tint text-blue-text' : 'hover:bg-glass-2 hover:text-ink-1',
              state === 'done' && 'text-ink-1',
              state === 'todo' && 'text-ink-2',
            )}
          >
            {state === 'done' && <Icon name="check" size={14} className="text-green" />}
            {label}
            {state === 'on' && (
              <span className="tabular-nums">
                {COPY.progress(places.indexOf(index) + 1, places.length)}
              </span>
            )}
          </button>
        )
      })}
      <span aria-hidden className="mx-1.5 h-4 w-px bg-line-2" />
      <Button
        size="icon-xs"
        variant="ghost"
        aria-label={COPY.end}
        title={COPY.end}
        data-testid="tour-bar-end"
        onClick={() => engine.end('closed_bar')}
      >
        <Icon name="x" />
      </Button>
    </nav>
  )
}

function chapterState(places: readonly number[], index: number) {
  if (places.includes(index)) return 'on'
  return (places.at(-1) ?? -1) < index ? 'done' : 'todo'
}
