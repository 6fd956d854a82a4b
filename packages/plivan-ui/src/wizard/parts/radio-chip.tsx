import type { ComponentProps } from 'react'
import { Chip } from '../../kit/fields/chip.tsx'
import { RadioGroup, RadioGroupItem } from '../../kit/fields/radio-group.tsx'
import { cn } from '../../lib/cn.ts'

/** A group of chips. The operator chooses one by clicking or with the arrow keys. */
export const RadioChips = (props: ComponentProps<typeof RadioGroup>) => (
  <RadioGroup orientation="horizontal" className="flex-row flex-wrap gap-1.5" {...props} />
)

type RadioChipProps = Omit<ComponentProps<typeof Chip>, 'value'> & { value: string }

/** The chip dims itself but keeps its tag readable, so the radio item must not dim it as well. */
export const RadioChip = ({ value, disabled, className, ...chip }: RadioChipProps) => (
  <RadioGroupItem asChild value={value} disabled={disabled}>
    <Chip
      size="sm"
      disabled={disabled}
      className={cn('disabled:opacity-100', className)}
      {...chip}
    />
  </RadioGroupItem>
)
