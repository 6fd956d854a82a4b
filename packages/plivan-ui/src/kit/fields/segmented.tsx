import { RadioGroup as Primitive } from 'radix-ui'
import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

export interface SegmentedOption {
  value: string
  label?: ReactNode
  icon?: ReactNode
  disabled?: boolean
  /** Names a segment that shows only an icon. */
  ariaLabel?: string
}

type SegmentedProps = ComponentProps<typeof Primitive.Root> & {
  options?: readonly SegmentedOption[]
  size?: 'sm' | 'md'
}

export const Segmented = ({
  options = [],
  size = 'md',
  className,
  children,
  ...rest
}: SegmentedProps) => (
  <Primitive.Root
    data-slot="segmented"
    data-size={size}
    orientation="horizontal"
    className={cn(
      'group/segmented inline-flex size-fit items-center rounded-10 bg-glass-1 p-0.5 light:bg-glass-2',
      size === 'sm' && 'rounded-sm',
      className,
    )}
    {...rest}
  >
    {options.map(({ value, label, icon, disabled, ariaLabel }) => (
      <SegmentedItem key={value} value={value} disabled={disabled} aria-label={ariaLabel}>
        {icon}
        {label}
      </SegmentedItem>
    ))}
    {children}
  </Primitive.Root>
)

export const SegmentedItem = ({ className, ...rest }: ComponentProps<typeof Primitive.Item>) => (
  <Primitive.Item
    data-slot="segmented-item"
    className={cn(
      'inline-flex h-8 items-center justify-center gap-1.5 rounded-sm px-[13px] text-13 whitespace-nowrap text-ink-2 transition-colors duration-micro select-none hover:text-ink-1',
      'group-data-[size=sm]/segmented:h-[26px] group-data-[size=sm]/segmented:rounded-6 group-data-[size=sm]/segmented:px-2.5 group-data-[size=sm]/segmented:text-12',
      'data-[state=checked]:bg-glass-3 data-[state=checked]:font-medium data-[state=checked]:text-ink-1',
      'light:data-[state=checked]:bg-white light:data-[state=checked]:shadow-[0_1px_3px_rgb(17_19_32/14%)]',
      'disabled:pointer-events-none disabled:opacity-40 [&_svg]:size-3.5',
      className,
    )}
    {...rest}
  />
)
