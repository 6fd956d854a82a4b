import { RadioGroup as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

export const RadioGroup = ({ className, ...rest }: ComponentProps<typeof Primitive.Root>) => (
  <Primitive.Root
    data-slot="radio-group"
    className={cn('flex flex-col gap-2', className)}
    {...rest}
  />
)

/** A radio option that the caller styles. `data-state` says whether it is chosen. */
export const RadioGroupItem = ({ className, ...rest }: ComponentProps<typeof Primitive.Item>) => (
  <Primitive.Item
    data-slot="radio-group-item"
    className={cn('text-left disabled:pointer-events-none disabled:opacity-40', className)}
    {...rest}
  />
)

/** The ring of a radio choice. It follows the `data-state` of the item around it. */
export const RadioRing = ({ className, ...rest }: ComponentProps<'span'>) => (
  <span
    data-slot="radio-ring"
    aria-hidden
    className={cn(
      'size-[18px] shrink-0 rounded-pill inset-shadow-[0_0_0_1.5px_var(--color-line-4)] transition-shadow duration-micro',
      'in-data-[state=checked]:inset-shadow-[0_0_0_5.5px_var(--color-blue)]',
      className,
    )}
    {...rest}
  />
)
