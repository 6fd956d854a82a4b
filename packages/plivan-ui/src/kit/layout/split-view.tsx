import {
  type ComponentProps,
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
  useState,
} from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { SPLIT_COPY as COPY } from '../copy/split-copy.ts'
import { Icon } from '../look/icon.tsx'
import { usePointerDrag } from '../watch/pointer-drag.ts'

const WIDTH = { least: 220, usual: 264, most: 400 }
const KEY_STEP = 16

const within = (width: number) => Math.min(Math.max(width, WIDTH.least), WIDTH.most)

interface SplitViewProps {
  list: ReactNode
  /** Whether an item is open. In a narrow container the item then covers the list. */
  open: boolean
  /** Returns from the item to the list if there is no room for both. */
  onBack: () => void
  className?: string
  children: ReactNode
}

/** A list with the chosen item next to it. */
export function SplitView({ list, open, onBack, className, children }: SplitViewProps) {
  const [width, setWidth] = useState(WIDTH.usual)
  const drag = usePointerDrag({
    grab: () => width,
    drag: (from, dx) => within(from + dx),
    commit: setWidth,
  })
  const shown = drag.draft ?? width

  function onKeyDown(event: KeyboardEvent) {
    const next = widthByKey(event.key, width)
    if (next === undefined) return
    event.preventDefault()
    setWidth(within(next))
  }

  return (
    <div data-slot="split-view" className={cn('@container flex min-h-0 min-w-0', className)}>
      <div
        style={listWidth(shown)}
        className={cn(
          'w-(--list-width) shrink-0 [scrollbar-gutter:stable] overflow-y-auto p-2 [&_:focus-visible]:-outline-offset-2',
          '@max-[860px]:w-full',
          open && '@max-[860px]:hidden',
        )}
      >
        {list}
      </div>
      <div
        role="separator"
        aria-orientation="vertical"
        aria-label={COPY.edge}
        aria-valuemin={WIDTH.least}
        aria-valuemax={WIDTH.most}
        aria-valuenow={shown}
        // A separator that can be moved is a control.
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
        tabIndex={0}
        title={COPY.edgeHint}
        onPointerDown={drag.onPointerDown}
        onDoubleClick={() => setWidth(WIDTH.usual)}
        onKeyDown={onKeyDown}
        className={cn(
          'group/edge relative z-1 -mx-1 flex w-2 shrink-0 cursor-col-resize touch-none items-center justify-center outline-none select-none @max-[860px]:hidden',
          'before:absolute before:inset-y-0 before:w-px before:bg-line-1',
        )}
      >
        <span
          className={cn(
            'z-1 h-8 w-[3px] rounded-pill bg-blue opacity-0 transition-opacity group-hover/edge:opacity-100 group-focus-visible/edge:opacity-100',
            drag.draft !== undefined && 'opacity-100',
          )}
        />
      </div>
      <div
        className={cn(
          'flex min-w-0 flex-1 flex-col overflow-y-auto',
          !open && '@max-[860px]:hidden',
        )}
      >
        <Button
          variant="ghost"
          size="sm"
          onClick={onBack}
          className="m-2 hidden self-start @max-[860px]:inline-flex"
        >
          <Icon name="arrow-left" />
          {COPY.back}
        </Button>
        {children}
      </div>
    </div>
  )
}

type SplitRowProps = Omit<ComponentProps<'button'>, 'title'> & {
  leading?: ReactNode
  title: ReactNode
  line?: ReactNode
  /** Whether the row's item is open. */
  chosen: boolean
}

/** A row of the list. */
export const SplitRow = ({ leading, title, line, chosen, className, ...rest }: SplitRowProps) => (
  <button
    type="button"
    data-slot="split-row"
    aria-current={chosen || undefined}
    className={cn(
      'flex min-h-13 w-full items-center gap-3 rounded-10 px-2 py-1.5 text-left hover:bg-glass-1 aria-current:bg-glass-2',
      className,
    )}
    {...rest}
  >
    {leading}
    <span className="min-w-0 flex-1">
      <span className="block truncate text-13 font-medium text-ink-1">{title}</span>
      {line && <span className="block truncate text-12 text-ink-3">{line}</span>}
    </span>
  </button>
)

const listWidth = (width: number): CSSProperties & Record<`--${string}`, string> => ({
  '--list-width': `${width}px`,
})

function widthByKey(key: string, width: number) {
  switch (key) {
    case 'ArrowLeft':
      return width - KEY_STEP
    case 'ArrowRight':
      return width + KEY_STEP
    case 'Home':
      return WIDTH.least
    case 'End':
      return WIDTH.most
    case 'Enter':
      return WIDTH.usual
  }
}
