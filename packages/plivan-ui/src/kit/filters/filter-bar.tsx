import {
  type ComponentProps,
  type CSSProperties,
  type ReactNode,
  useId,
  useRef,
  useState,
} from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { FilterButton, focusFirstFilter } from './filter-button.tsx'
import { useFilterRoom } from './filter-fold.ts'

type FilterBarProps = ComponentProps<'div'> & {
  search?: ReactNode
  /** The number of active filters. */
  changed?: number
  onClear?: () => void
  /** The number of matches, such as "14 of 248". */
  found?: ReactNode
  /** Shown at the right end. */
  actions?: ReactNode
}

/** If there is not enough room, a single button shows and hides the filters on a separate line. */
export function FilterBar({
  search,
  changed = 0,
  onClear,
  found,
  actions,
  className,
  children,
  ...rest
}: FilterBarProps) {
  const bar = useRef<HTMLDivElement>(null)
  const box = useRef<HTMLDivElement>(null)
  const { hasNoRoom, longestValue } = useFilterRoom(box, bar)
  const folded = hasNoRoom && children !== undefined
  const [open, setOpen] = useState(false)
  const hidden = folded && !open
  const boxId = useId()

  function clear() {
    onClear?.()
    focusFirstFilter(box.current ?? undefined)
  }

  return (
    <div
      ref={bar}
      data-slot="filter-bar"
      role="group"
      aria-label={PIECES_COPY.filters.bar}
      className={cn(
        'relative flex items-center gap-x-2.5 gap-y-2',
        // Wraps only once the filters are folded. Wrapping earlier would briefly shift the page.
        (folded || children === undefined) && 'flex-wrap',
        className,
      )}
      {...rest}
    >
      {search}
      {folded && (
        <FilterButton
          icon="sliders"
          name={PIECES_COPY.filters.bar}
          value={changed > 0 ? String(changed) : ''}
          on={changed > 0}
          aria-expanded={open}
          aria-controls={boxId}
          data-state={open ? 'open' : 'closed'}
          onClick={() => setOpen(!open)}
        />
      )}
      <div
        ref={box}
        id={boxId}
        inert={hidden}
        // Keeps the filters visible if they fold while one of them is focused.
        onFocus={() => setOpen(true)}
        style={folded || longestValue === undefined ? undefined : cutAt(longestValue)}
        className={cn(
          'flex items-center gap-1',
          folded ? 'order-last basis-full flex-wrap' : 'shrink-0',
          // Stays in the layout, so that its width can be measured.
          hidden && 'invisible absolute',
        )}
      >
        {children}
        {onClear && (
          <Button
            size="sm"
            variant="ghost"
            // Keeps its space while hidden, so that setting a filter does not shift the bar.
            className={cn(changed === 0 && 'invisible')}
            onClick={clear}
          >
            {PIECES_COPY.filters.clearAll}
          </Button>
        )}
      </div>
      {(found || actions) && (
        <div className="ml-auto flex shrink-0 items-center gap-3">
          {found && <span className="text-13 text-ink-3 tabular-nums">{found}</span>}
          {actions}
        </div>
      )}
    </div>
  )
}

/** Limits the width of each filter's value. */
const cutAt = (width: number): CSSProperties & Record<`--${string}`, string> => ({
  '--filter-value': `${width}px`,
})
