import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

/** A key cap in running text. */
export const Kbd = ({ className, ...rest }: ComponentProps<'kbd'>) => (
  <kbd
    data-slot="kbd"
    className={cn(
      'inline-flex h-5 items-center rounded-xs bg-glass-2 px-1.5 font-sans text-11 font-medium text-ink-3',
      className,
    )}
    {...rest}
  />
)

type ShortcutHintProps = Omit<ComponentProps<'span'>, 'children'> & { label: string }

/** A key cap inside a button. It does not become part of the button's accessible name. */
export const ShortcutHint = ({ label, className, ...rest }: ShortcutHintProps) => (
  <span
    data-slot="shortcut-hint"
    aria-hidden
    className={cn(
      'ml-1 inline-flex h-[18px] items-center rounded-xs bg-white/14 px-1.5 text-10 font-medium light:bg-glass-2 light:in-data-[variant=gen]:bg-white/14 light:in-data-[variant=primary]:bg-white/14',
      className,
    )}
    {...rest}
  >
    {label}
  </span>
)
