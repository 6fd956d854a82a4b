import { cn } from '../../lib/cn.ts'
import { menuSurfaceClass } from './layer-class.ts'

/** Shared by dropdown menus and select lists. */
export const menuContentClass = cn(
  'z-50 min-w-40 overflow-x-hidden overflow-y-auto p-[5px] text-ink-1 outline-none',
  menuSurfaceClass,
)

/** Shared by all rows of menus and select lists. Only icons directly in the row are dimmed. */
export const menuItemClass = cn(
  'relative flex min-h-8 items-center gap-2.5 rounded-sm px-2.5 py-1 text-13 outline-none select-none',
  'data-disabled:pointer-events-none data-disabled:opacity-40 data-highlighted:bg-glass-2',
  '[&>svg]:size-4 [&>svg]:shrink-0 [&>svg]:text-ink-3',
)

/** Aligns indented rows with those that start with an icon or an indicator. */
export const menuItemInsetClass = 'pl-9'

export const menuItemDangerClass =
  'text-red-text data-highlighted:bg-red-tint [&>svg]:text-red-text'

export const menuSubTriggerOpenClass = 'data-[state=open]:bg-glass-2'
