import { cn } from '../../lib/cn.ts'

/** Shared by text fields and by buttons that open a list of options. */
export const fieldBaseClass = cn(
  'w-full min-w-0 bg-field text-ink-1 inset-shadow-field transition-shadow duration-micro outline-none placeholder:text-ink-4',
  'focus-visible:ring-4 focus-visible:inset-shadow-field-focus focus-visible:ring-blue-tint',
  'aria-invalid:inset-shadow-[0_0_0_1.5px_var(--color-red)] aria-invalid:ring-red-tint',
  'disabled:cursor-not-allowed disabled:opacity-40',
)

export const fieldSizeClass = {
  sm: 'h-[30px] rounded-sm px-2.5 text-13',
  md: 'h-9 rounded-10 px-3 text-14',
  lg: 'h-11 rounded-10 px-3.5 text-15',
}

export type FieldSize = keyof typeof fieldSizeClass
