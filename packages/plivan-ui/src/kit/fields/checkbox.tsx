import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'

const boxClass = (checked: boolean) =>
  cn(
    'inline-flex size-[18px] shrink-0 items-center justify-center rounded-xs text-white transition-colors duration-micro',
    checked ? 'bg-blue' : 'inset-shadow-[0_0_0_1.5px_var(--color-line-4)]',
  )

const check = <Icon name="check" size={12} strokeWidth={3} />

type CheckboxMarkProps = ComponentProps<'span'> & { checked: boolean }

/** A decorative checkbox, for rows that are themselves the control. */
export const CheckboxMark = ({ checked, className, ...rest }: CheckboxMarkProps) => (
  <span
    data-slot="checkbox-mark"
    data-state={checked ? 'checked' : 'unchecked'}
    aria-hidden
    className={cn(boxClass(checked), className)}
    {...rest}
  >
    {checked && check}
  </span>
)

type CheckboxProps = Omit<ComponentProps<'button'>, 'children'> & {
  checked: boolean
  onCheckedChange?: (checked: boolean) => void
}

export const Checkbox = ({
  checked,
  onCheckedChange,
  onClick,
  className,
  ...rest
}: CheckboxProps) => (
  <button
    type="button"
    role="checkbox"
    aria-checked={checked}
    data-slot="checkbox"
    data-state={checked ? 'checked' : 'unchecked'}
    onClick={(event) => {
      onClick?.(event)
      if (!event.defaultPrevented) onCheckedChange?.(!checked)
    }}
    className={cn(boxClass(checked), 'disabled:cursor-not-allowed disabled:opacity-40', className)}
    {...rest}
  >
    {checked && check}
  </button>
)
