import type { KeyboardEvent } from 'react'
import { cn } from '../../lib/cn.ts'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { Checkbox } from '../fields/checkbox.tsx'
import { Icon } from '../look/icon.tsx'
import { placeOf, ROW_CLASS, TableCell } from './data-table-cell.tsx'
import type { TableColumn, TableTicks } from './data-table-column.ts'
import { isPressOnRow, moveFocus } from './data-table-controls.ts'
import type { TableLevels, TableLine } from './data-table-lines.ts'

type DataTableRowProps<Row> = {
  line: TableLine<Row>
  row: Row
  /** The row's number in the whole table, of which only a part is rendered. */
  number: number
  top: number
  height: number
  columns: readonly TableColumn<Row>[]
  nameOf: (row: Row) => string
  levels: TableLevels<Row> | undefined
  ticks: TableTicks | undefined
  onPress: ((row: Row) => void) | undefined
}

export function DataTableRow<Row extends { id: string }>({
  line: { id, inner, open },
  row,
  number,
  top,
  height,
  columns,
  nameOf,
  levels,
  ticks,
  onPress,
}: DataTableRowProps<Row>) {
  const ticked = !inner && ticks !== undefined && ticks.ticked.has(row.id)

  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    const { target, currentTarget } = event
    // React events from menus and dialogs opened in the row also arrive here.
    const isInside = target instanceof Node && currentTarget.contains(target)
    if (!isInside || event.defaultPrevented || target instanceof HTMLInputElement) return
    const toggles = event.key === (open ? 'ArrowLeft' : 'ArrowRight')
    if (toggles && levels && !inner) levels.onToggle(row)
    else if (!moveFocus(event)) return
    event.preventDefault()
  }

  return (
    // The row's own controls do the same for keyboard users.
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/interactive-supports-focus
    <div
      role="row"
      aria-rowindex={number}
      data-line={id}
      data-inner={inner || undefined}
      onClick={(event) => {
        if (onPress && isPressOnRow(event)) onPress(row)
      }}
      onKeyDown={onKeyDown}
      style={{ top, height }}
      className={cn(
        ROW_CLASS,
        'group/row absolute inset-x-0 border-b bg-(--row-tint) contain-strict [--row-tint:transparent] last:border-b-0',
        inner && 'text-ink-2',
        onPress && 'cursor-pointer',
        ticked ? '[--row-tint:var(--color-blue-tint)]' : 'hover:[--row-tint:var(--color-glass-1)]',
      )}
    >
      {ticks && (
        <TableCell place="tick">
          {!inner && (
            <Checkbox
              aria-label={PIECES_COPY.table.tick(nameOf(row))}
              checked={ticked}
              onCheckedChange={(on) => ticks.onChange(withTick(ticks.ticked, row.id, on))}
            />
          )}
        </TableCell>
      )}
      {columns.map((column, index) => (
        <TableCell
          key={column.id}
          num={column.num}
          place={placeOf(column, index, ticks !== undefined)}
          data-name={index === 0 || undefined}
          className={cn(index === 0 && 'gap-2')}
        >
          {index === 0 && levels && (
            <span className="w-3.5 shrink-0">
              {!inner && (
                <Chevron name={nameOf(row)} open={open} onToggle={() => levels.onToggle(row)} />
              )}
            </span>
          )}
          {column.cell(row)}
        </TableCell>
      ))}
    </div>
  )
}

type ChevronProps = { name: string; open: boolean; onToggle: () => void }

const Chevron = ({ name, open, onToggle }: ChevronProps) => (
  <button
    type="button"
    aria-label={name}
    aria-expanded={open}
    onClick={onToggle}
    // Makes the pressable area larger than the arrow.
    className="relative block text-ink-3 after:absolute after:-inset-2 hover:text-ink-1"
  >
    <Icon
      name="chevron-right"
      size={14}
      className={cn('block transition-transform duration-micro', open && 'rotate-90')}
    />
  </button>
)

function withTick(ticked: ReadonlySet<string>, id: string, on: boolean) {
  const next = new Set(ticked)
  if (on) next.add(id)
  else next.delete(id)
  return next
}
