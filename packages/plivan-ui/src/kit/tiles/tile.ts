import { cn } from '../../lib/cn.ts'

/** The classes of a selectable tile. */
export const tileClass = (on: boolean) =>
  cn(
    'cursor-pointer rounded-md transition-[background-color,box-shadow] duration-micro',
    on ? 'bg-blue-tint inset-shadow-ring-select' : 'bg-glass-1 inset-shadow-edge hover:bg-glass-2',
  )
