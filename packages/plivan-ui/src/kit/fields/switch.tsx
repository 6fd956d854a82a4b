import { Switch as Primitive } from 'radix-ui'
import type { ComponentProps, MouseEvent } from 'react'
import { cn } from '../../lib/cn.ts'
import { SWITCH_KNOB_SHADOW } from '../look/style-fragments.ts'
import { Spinner } from '../progress/spinner.tsx'

export type SwitchSize = 'default' | 'sm'

export const switchTrackClass = (size: SwitchSize) =>
  cn(
    'group/switch inline-flex shrink-0 items-center rounded-pill p-0.5 transition-colors duration-panel',
    'bg-glass-4 data-[state=checked]:bg-blue light:bg-neutral',
    size === 'sm' ? 'h-[17px] w-7' : 'h-[22px] w-9',
  )

export const switchThumbClass = (size: SwitchSize) =>
  cn(
    'flex items-center justify-center rounded-pill bg-white duration-panel ease-spring motion-safe:transition-transform',
    SWITCH_KNOB_SHADOW,
    size === 'sm'
      ? 'size-[13px] group-data-[state=checked]/switch:translate-x-[11px]'
      : 'size-[18px] group-data-[state=checked]/switch:translate-x-3.5',
  )

type SwitchProps = ComponentProps<typeof Primitive.Root> & {
  size?: SwitchSize
  /** True while the change is in progress. */
  busy?: boolean
}

export const Switch = ({
  size = 'default',
  busy = false,
  onCheckedChange,
  onClick,
  className,
  ...rest
}: SwitchProps) => (
  <Primitive.Root
    data-slot="switch"
    data-size={size}
    aria-busy={busy || undefined}
    aria-disabled={busy || undefined}
    onCheckedChange={busy ? undefined : onCheckedChange}
    onClick={busy ? refuse : onClick}
    className={cn(
      switchTrackClass(size),
      'disabled:cursor-not-allowed disabled:opacity-40',
      busy && 'cursor-progress! opacity-80',
      className,
    )}
    {...rest}
  >
    <Primitive.Thumb data-slot="switch-thumb" className={switchThumbClass(size)}>
      {busy && <Spinner data-slot="switch-busy" size="sm" tone="blue" />}
    </Primitive.Thumb>
  </Primitive.Root>
)

/** Keeps an uncontrolled switch from changing while it is busy. */
const refuse = (event: MouseEvent) => event.preventDefault()

type SwitchMarkProps = ComponentProps<'span'> & { checked: boolean; size?: SwitchSize }

/** A decorative switch, for rows that are themselves the control. */
export const SwitchMark = ({ checked, size = 'default', className, ...rest }: SwitchMarkProps) => (
  <span
    data-slot="switch-mark"
    data-size={size}
    data-state={checked ? 'checked' : 'unchecked'}
    aria-hidden
    className={cn(switchTrackClass(size), className)}
    {...rest}
  >
    <span className={switchThumbClass(size)} />
  </span>
)
