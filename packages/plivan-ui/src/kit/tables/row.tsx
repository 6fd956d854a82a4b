import type { ComponentProps, ReactNode, SyntheticEvent } from 'react'
import { cn } from '../../lib/cn.ts'
import { pressKey } from '../../lib/press-key.ts'
import { Skeleton } from '../progress/skeleton.tsx'

type ListRowProps = Omit<ComponentProps<'div'>, 'title' | 'onSelect'> & {
  leading?: ReactNode
  title: ReactNode
  sub?: ReactNode
  /** Controls at the end of the row. Pressing them does not select the row. */
  right?: ReactNode
  onSelect?: () => void
  /** Draws a hairline above every row but the first. */
  divided?: boolean
}

const rowClass = 'relative flex min-h-16 items-center gap-3 px-(--card-pad,0px) py-2'

/** The highlight extends past the text, so that the text stays aligned with other rows. */
const selectableClass =
  'mx-[calc(var(--card-pad,0px)-10px)] cursor-pointer rounded-10 px-2.5 transition-colors duration-micro hover:bg-glass-1'

const dividedClass =
  'not-first:before:absolute not-first:before:inset-x-(--card-pad,0px) not-first:before:top-0 not-first:before:h-px not-first:before:bg-line-1'

export function ListRow({
  leading,
  title,
  sub,
  right,
  onSelect,
  divided = true,
  onClick,
  className,
  children,
  'aria-label': label,
  ...rest
}: ListRowProps) {
  const button = onSelect && {
    role: 'button',
    tabIndex: 0,
    'aria-label': label,
    onKeyDown: pressKey(onSelect),
  }
  return (
    // Only a selectable row is a button. A button cannot contain other controls, so in a row with
    // controls only the text is the button. A press anywhere else on the row still selects it.
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions, jsx-a11y/click-events-have-key-events
    <div
      data-slot="list-row"
      onClick={(event) => {
        onClick?.(event)
        if (!event.defaultPrevented) onSelect?.()
      }}
      className={cn(
        rowClass,
        divided && dividedClass,
        onSelect && selectableClass,
        onSelect && divided && 'not-first:before:inset-x-2.5',
        className,
      )}
      {...rest}
      {...(button ? !right && button : { 'aria-label': label })}
    >
      {leading}
      <div
        data-slot="list-row-main"
        className="flex min-w-0 flex-1 flex-col rounded-4"
        {...(right && button)}
      >
        <div data-slot="list-row-title" className="truncate text-14 font-medium text-ink-1">
          {title}
        </div>
        {sub && (
          <div data-slot="list-row-sub" className="truncate text-12 text-ink-3">
            {sub}
          </div>
        )}
      </div>
      {children}
      {right && (
        <div
          data-slot="list-row-right"
          role="presentation"
          onClick={keep}
          onKeyDown={keep}
          className="flex shrink-0 items-center gap-2 text-13 text-ink-2"
        >
          {right}
        </div>
      )}
    </div>
  )
}

const keep = (event: SyntheticEvent) => event.stopPropagation()

type RowsSkeletonProps = { rows?: number; round?: boolean }

/** Placeholders as high as the rows that are loading. */
export const RowsSkeleton = ({ rows = 2, round = false }: RowsSkeletonProps) => (
  <div aria-hidden>
    {Array.from({ length: rows }, (_, index) => (
      <div key={index} className={cn(rowClass, dividedClass)}>
        <Skeleton className={cn('shrink-0', round ? 'size-8 rounded-pill' : 'size-9 rounded-10')} />
        <div className="flex min-w-0 flex-1 flex-col gap-2">
          <Skeleton className="h-2.5 w-24 rounded-pill" />
          <Skeleton className="h-2.5 w-44 max-w-full rounded-pill" />
        </div>
      </div>
    ))}
  </div>
)

type PairProps = Omit<ComponentProps<'div'>, 'children'> & { label: ReactNode; value: ReactNode }

/** A label and its value on one line. */
export const Pair = ({ label, value, className, ...rest }: PairProps) => (
  <div
    data-slot="pair"
    className={cn('flex items-baseline justify-between gap-4 py-[5px] text-14', className)}
    {...rest}
  >
    <span className="shrink-0 text-ink-3">{label}</span>
    <span className="min-w-0 text-right text-ink-1">{value}</span>
  </div>
)
