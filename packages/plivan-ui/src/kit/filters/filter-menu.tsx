import { DropdownMenu as Primitive } from 'radix-ui'
import type { ReactNode } from 'react'
import { Button } from '../buttons/button.tsx'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { DropdownMenu, DropdownMenuContent, DropdownMenuTrigger } from '../layers/menu.tsx'
import type { IconName } from '../look/icon.tsx'
import { FilterButton } from './filter-button.tsx'

type FilterMenuProps = {
  /** Identifies the filter, such as "status". */
  kind: string
  icon: IconName
  name: string
  /** The current value, as shown and as sent to the server. */
  value: string
  rawValue: string
  /** Whether the filter is active. */
  on: boolean
  open?: boolean
  onOpenChange?: (open: boolean) => void
  wide?: boolean
  children: ReactNode
}

/** A filter whose values are the rows of a menu. */
export const FilterMenu = ({
  kind,
  icon,
  name,
  value,
  rawValue,
  on,
  open,
  onOpenChange,
  wide = false,
  children,
}: FilterMenuProps) => (
  <DropdownMenu open={open} onOpenChange={onOpenChange}>
    <DropdownMenuTrigger asChild>
      <FilterButton
        icon={icon}
        name={name}
        value={value}
        on={on}
        data-filter={kind}
        data-value={rawValue}
      />
    </DropdownMenuTrigger>
    <DropdownMenuContent
      align="start"
      aria-label={name}
      aria-labelledby={undefined}
      className={wide ? 'min-w-72' : 'min-w-52'}
    >
      {children}
    </DropdownMenuContent>
  </DropdownMenu>
)

type MenuFootProps = { clearDisabled: boolean; onClear: () => void; onDone: () => void }

/** The footer of a menu whose rows can be ticked. The arrow keys reach its buttons too. */
export const MenuFoot = ({ clearDisabled, onClear, onDone }: MenuFootProps) => (
  <div
    data-slot="menu-foot"
    role="presentation"
    className="mt-[5px] flex items-center justify-between gap-2 px-1 pt-2 pb-1 shadow-hairline-t"
  >
    <Primitive.Item
      asChild
      disabled={clearDisabled}
      onSelect={(event) => {
        event.preventDefault()
        onClear()
      }}
    >
      <Button size="sm" variant="ghost">
        {PIECES_COPY.filters.clear}
      </Button>
    </Primitive.Item>
    <Primitive.Item asChild onSelect={onDone}>
      <Button size="sm" variant="primary">
        {PIECES_COPY.filters.done}
      </Button>
    </Primitive.Item>
  </div>
)
