import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

export const Table = ({ className, ...rest }: ComponentProps<'table'>) => (
  <table data-slot="table" className={cn('w-full border-collapse text-14', className)} {...rest} />
)

export const Thead = (props: ComponentProps<'thead'>) => <thead data-slot="thead" {...props} />

export const Tbody = ({ className, ...rest }: ComponentProps<'tbody'>) => (
  <tbody
    data-slot="tbody"
    className={cn('[&>tr]:hover:bg-glass-1 [&>tr:last-child>td]:border-b-0', className)}
    {...rest}
  />
)

/** A coloured bar along the start edge of the row. */
const MARK_CLASS = {
  red: '*:first:shadow-[inset_2px_0_var(--color-red)]',
  green: '*:first:shadow-[inset_2px_0_var(--color-green)]',
  amber: '*:first:shadow-[inset_2px_0_var(--color-amber)]',
  blue: '*:first:shadow-[inset_2px_0_var(--color-blue)]',
  purple: '*:first:shadow-[inset_2px_0_var(--color-purple)]',
}

type TrProps = ComponentProps<'tr'> & {
  mark?: keyof typeof MARK_CLASS
  clickable?: boolean
  selected?: boolean
}

export const Tr = ({ mark, clickable = false, selected = false, className, ...rest }: TrProps) => (
  <tr
    data-slot="tr"
    data-state={selected ? 'selected' : undefined}
    className={cn(
      'transition-colors duration-micro',
      clickable && 'cursor-pointer',
      selected && '*:bg-blue-tint',
      mark && MARK_CLASS[mark],
      className,
    )}
    {...rest}
  />
)

type CellProps = {
  /** For figures, which are aligned to the end. */
  num?: boolean
  /** For the narrow first column of checkboxes. */
  check?: boolean
}

const cellClass = ({ num, check }: CellProps) =>
  cn(
    'border-b border-line-1 px-4 align-middle',
    num ? 'text-right tabular-nums' : 'text-left',
    check && 'w-9 pr-0 *:align-middle',
  )

type ThProps = ComponentProps<'th'> & CellProps

export const Th = ({ num = false, check = false, className, ...rest }: ThProps) => (
  <th
    data-slot="th"
    scope="col"
    className={cn(
      cellClass({ num, check }),
      'h-9 text-12 font-medium whitespace-nowrap text-ink-3',
      className,
    )}
    {...rest}
  />
)

const CELL_TONE_CLASS = {
  default: '',
  muted: 'text-ink-3',
  green: 'text-green-text',
  red: 'text-red-text',
  amber: 'text-amber-text',
  blue: 'text-blue-text',
}

type TdProps = ComponentProps<'td'> & CellProps & { tone?: keyof typeof CELL_TONE_CLASS }

export const Td = ({
  num = false,
  check = false,
  tone = 'default',
  className,
  ...rest
}: TdProps) => (
  <td
    data-slot="td"
    className={cn(cellClass({ num, check }), 'h-12 py-2', CELL_TONE_CLASS[tone], className)}
    {...rest}
  />
)

type CellMainProps = Omit<ComponentProps<'div'>, 'title' | 'children'> & {
  title: ReactNode
  sub?: ReactNode
}

export const CellMain = ({ title, sub, className, ...rest }: CellMainProps) => (
  <div data-slot="cell-main" className={cn('min-w-0', className)} {...rest}>
    <div className="font-medium text-ink-1">{title}</div>
    {sub && <div className="text-12 text-ink-3">{sub}</div>}
  </div>
)
