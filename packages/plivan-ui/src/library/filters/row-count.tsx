import { DropdownMenuShortcut } from '../../kit/layers/menu.tsx'
import { num } from '../../lib/figures.ts'

/** How much a row of a filter menu would show, at its end. */
export const RowCount = ({ count }: { count: number | null | undefined }) =>
  typeof count === 'number' && <DropdownMenuShortcut>{num(count)}</DropdownMenuShortcut>
