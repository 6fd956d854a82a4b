import { Label as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

export const Label = ({ className, ...rest }: ComponentProps<typeof Primitive.Root>) => (
  <Primitive.Root
    data-slot="label"
    className={cn('w-fit max-w-full text-13 font-medium text-ink-2', className)}
    {...rest}
  />
)
