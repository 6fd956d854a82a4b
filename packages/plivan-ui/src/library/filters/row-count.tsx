import { DropdownMenuShortcut } from '../../kit/layers/menu.tsx'
import { num } from '../../lib/figures.ts'

/** The number of items that a row of a filter menu would show, at the end of that row. */
export const RowCount = ({ count }: { count: number | null | undefined }) =>
  typeof count === 'number' && <DropdownMenuShortcut>{num(count)}</DropdownMenuShortcut>
