import type { LibraryStatus } from '@plivan/contract/records/library-query.ts'
import { useId, useState } from 'react'
import { FilterMenu, MenuFoot } from '../../kit/filters/filter-menu.tsx'
import {
  DropdownMenuCheckboxItem,
  DropdownMenuLabel,
  DropdownMenuSeparator,
  DropdownMenuSwitchItem,
} from '../../kit/layers/menu.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { statusesValue } from './filter-words.ts'
import { keepMenuOpen } from './keep-menu-open.ts'
import { DEFAULT_LIBRARY_STATUSES, normalizeStatuses, sameStatuses } from './library-filter.ts'
import { RowCount } from './row-count.tsx'

const TONES = {
  review: 'blue',
  generating: 'blue',
  ready: 'green',
  draft: 'neutral',
  rejected: 'red',
} as const satisfies Record<LibraryStatus, string>

interface LibraryStatusMenuProps {
  value: readonly LibraryStatus[]
  /** Null if there are no counts. */
  counts: Partial<Record<LibraryStatus, number>> | null
  onChange: (status: LibraryStatus[]) => void
  /** Undefined if the server cannot hide archived chats. */
  archived?: { on: boolean; count: number | null; onChange: (on: boolean) => void } | undefined
  onClear: () => void
}

export function LibraryStatusMenu({
  value,
  counts,
  onChange,
  archived,
  onClear,
}: LibraryStatusMenuProps) {
  const [open, setOpen] = useState(false)
  const hintId = useId()
  const isSet = !sameStatuses(value, DEFAULT_LIBRARY_STATUSES) || archived?.on === true
  const row = (status: LibraryStatus) => (
    <DropdownMenuCheckboxItem
      key={status}
      title={COPY.statusTitles[status]}
      indicator="box"
      checked={value.includes(status)}
      onSelect={keepMenuOpen}
      onCheckedChange={(on) =>
        onChange(normalizeStatuses(on ? [...value, status] : value.filter((one) => one !== status)))
      }
    >
      <StatusDot
        tone={TONES[status]}
        className={cn(
          status === 'generating' && 'bg-transparent inset-ring-[1.5px] inset-ring-blue',
        )}
      />
      {COPY.statuses[status]}
      <RowCount count={counts?.[status]} />
    </DropdownMenuCheckboxItem>
  )

  return (
    <FilterMenu
      kind="status"
      icon="eye"
      name={COPY.filters.status}
      value={statusesValue(value)}
      rawValue={value.join()}
      on={isSet}
      open={open}
      onOpenChange={setOpen}
      wide
    >
      {DEFAULT_LIBRARY_STATUSES.map(row)}
      <DropdownMenuSeparator />
      {row('rejected')}
      {archived && (
        <>
          <DropdownMenuSeparator />
          <DropdownMenuLabel>{COPY.filters.hidden}</DropdownMenuLabel>
          <DropdownMenuSwitchItem
            aria-describedby={hintId}
            checked={archived.on}
            onSelect={keepMenuOpen}
            onCheckedChange={archived.onChange}
          >
            {COPY.filters.archived}
            {archived.count !== null && (
              <span className="text-12 text-ink-3 tabular-nums">{num(archived.count)}</span>
            )}
          </DropdownMenuSwitchItem>
          <p id={hintId} className="px-2.5 pb-1.5 text-12 text-ink-3">
            {COPY.filters.archivedHint}
          </p>
        </>
      )}
      <MenuFoot clearDisabled={!isSet} onClear={onClear} onDone={() => setOpen(false)} />
    </FilterMenu>
  )
}
