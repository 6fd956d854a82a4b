import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { Icon } from '../look/icon.tsx'
import { KEY_FIGURE_SPACING } from '../look/style-fragments.ts'
import { Skeleton } from '../progress/skeleton.tsx'

/** Key figures side by side, wrapped onto several lines on a narrow page. */
export const KpiStrip = ({ className, ...rest }: ComponentProps<'dl'>) => (
  <dl
    data-slot="kpi-strip"
    className={cn(
      'flex rounded-14 bg-bg-3 p-1.5 shadow-card @max-[960px]/page:grid @max-[960px]/page:grid-cols-[repeat(auto-fit,minmax(180px,1fr))]',
      className,
    )}
    {...rest}
  />
)

export interface KpiChange {
  /** Undefined if nothing has changed. */
  direction?: 'up' | 'down'
  /** The size of the change, such as "12%". */
  by: string
  /** Undefined if the change is neither good nor bad. */
  good?: boolean
  /** The word after the figure, by default "better" or "worse". */
  word?: string
}

type KpiStripItemProps = Omit<ComponentProps<'div'>, 'children'> & {
  label: ReactNode
  value: ReactNode
  change?: KpiChange
  /** A note on a figure that has no change to show. */
  note?: ReactNode
  loading?: boolean
  /** Whether the chart currently shows this figure. */
  chosen?: boolean
  onChoose?: () => void
}

export const KpiStripItem = ({
  label,
  value,
  change,
  note,
  loading = false,
  chosen = false,
  onChoose,
  className,
  ...rest
}: KpiStripItemProps) => (
  <div
    data-slot="kpi-strip-item"
    data-chosen={chosen || undefined}
    className={cn(
      'relative min-w-0 flex-1 rounded-10 px-3.5 py-2.5 data-chosen:bg-glass-3',
      DIVIDER,
      onChoose && 'transition-colors duration-micro not-data-chosen:hover:bg-glass-1',
      className,
    )}
    {...rest}
  >
    <dt className="truncate text-12 text-ink-3">
      {onChoose ? (
        // The button's `::after` covers the whole item, which makes all of it pressable while the
        // markup stays a definition list.
        <button
          type="button"
          aria-pressed={chosen}
          onClick={onChoose}
          className="outline-none after:absolute after:inset-0 after:rounded-10 focus-visible:after:outline-2 focus-visible:after:-outline-offset-2 focus-visible:after:outline-focus"
        >
          {label}
        </button>
      ) : (
        label
      )}
    </dt>
    {loading ? (
      <dd className="flex flex-col gap-2 pt-1.5 pb-1">
        <Skeleton className="h-4 w-16 rounded-pill" />
        <Skeleton className="h-2.5 w-10 rounded-pill" />
      </dd>
    ) : (
      <>
        <dd
          className={cn(
            '@container truncate text-20 font-semibold tabular-nums',
            KEY_FIGURE_SPACING,
          )}
        >
          {typeof value === 'string' ? <Whole figure={value} /> : value}
        </dd>
        {change && <Change {...change} />}
        {note && <dd className="truncate text-12 text-ink-3 tabular-nums">{note}</dd>}
      </>
    )}
  </div>
)

/** The average width of a character in an amount, in em. */
const CHARACTER_EM = 0.6

/** Shrinks long figures, such as sales in yen, until they fit: a truncated figure would be misread. */
const Whole = ({ figure }: { figure: string }) => (
  <span style={{ fontSize: `min(1em, ${100 / (CHARACTER_EM * figure.length)}cqi)` }}>{figure}</span>
)

/** A line between two figures, unless one of them is chosen or they wrap onto several lines. */
const DIVIDER =
  'not-first:not-data-chosen:before:absolute not-first:not-data-chosen:before:inset-y-3 not-first:not-data-chosen:before:left-0 not-first:not-data-chosen:before:w-px not-first:not-data-chosen:before:bg-line-1 @max-[960px]/page:before:hidden! [[data-chosen]+&]:before:hidden'

const Change = ({ direction, by, good, word }: KpiChange) => (
  <dd className="truncate text-12 text-ink-3 tabular-nums">
    <span className={cn(good !== undefined && (good ? 'text-green-text' : 'text-red-text'))}>
      {direction && (
        <Icon name={direction === 'up' ? 'arrow-up' : 'arrow-down'} size={12} className="mr-1" />
      )}
      <span className="font-medium">{by}</span>
    </span>{' '}
    {word ?? (good !== undefined && PIECES_COPY.figures[good ? 'better' : 'worse'])}
  </dd>
)
