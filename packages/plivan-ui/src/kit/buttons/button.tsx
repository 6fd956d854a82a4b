import { cva } from 'class-variance-authority'
import { Slot } from 'radix-ui'
import {
  type ComponentProps,
  type ReactNode,
  useEffectEvent,
  useLayoutEffect,
  useState,
} from 'react'
import { cn } from '../../lib/cn.ts'
import { hasLeftField } from '../fields/has-left-field.ts'
import { LAYER } from '../layers/focus-back.ts'
import { guardKeys } from '../layers/press-guard.tsx'
import { CONTRAST_HOVER } from '../look/style-fragments.ts'
import { CreditCost } from './credit-chip.tsx'

const SECONDARY = 'bg-raised font-medium text-ink-1 shadow-raised hover:bg-raised-hover'

const LEVELS = {
  secondary: SECONDARY,
  primary:
    'bg-accent font-semibold text-white shadow-highlight hover:bg-accent-hover light:disabled:opacity-60 light:aria-disabled:opacity-60',
  gen: 'bg-gen font-semibold text-white shadow-gen hover:brightness-108 light:disabled:opacity-60 light:aria-disabled:opacity-60',
  ghost: 'font-medium text-ink-2 hover:bg-glass-2 hover:text-ink-1',
  danger: 'bg-red-tint font-medium text-red-text hover:brightness-110',
  'danger-solid': 'bg-red-solid font-semibold text-white shadow-highlight hover:brightness-110',
  contrast: cn(
    'bg-white font-semibold text-[#15161b] light:bg-[#15161b] light:text-[#f4f4f6]',
    CONTRAST_HOVER,
  ),
  ai: cn(SECONDARY, '[&_svg]:text-blue'),
  toggle: cn(
    SECONDARY,
    'aria-pressed:bg-blue-tint aria-pressed:text-blue-text aria-pressed:shadow-[inset_0_0_0_1px_var(--color-blue-line)]',
  ),
  amber: 'bg-amber font-semibold text-on-amber shadow-highlight hover:brightness-110',
  success:
    'bg-green-tint font-semibold text-green-text shadow-[inset_0_0_0_1px_var(--color-green-line)] hover:brightness-110',
  overlay: 'font-medium text-white/80 hover:bg-white/10 hover:text-white',
  link: 'font-medium text-blue-text hover:underline hover:brightness-110',
}

export type ButtonLevel = keyof typeof LEVELS

/** Old names, which are still accepted. */
const LEGACY_LEVEL = {
  default: 'primary',
  destructive: 'danger-solid',
  outline: 'secondary',
} as const satisfies Record<string, ButtonLevel>

export type ButtonVariant = ButtonLevel | keyof typeof LEGACY_LEVEL

const SIZES = {
  sm: 'h-[30px] gap-[5px] rounded-sm px-3 text-13 [&_svg]:size-3.5',
  md: 'h-9 rounded-sm px-4 text-14 [&_svg]:size-4',
  lg: 'h-11 rounded-10 px-[22px] text-15 [&_svg]:size-4',
  field: 'h-9 rounded-10 px-[22px] text-14 [&_svg]:size-3.5',
  first: 'h-[42px] rounded-sm px-[18px] text-14 [&_svg]:size-4',
  icon: 'size-9 rounded-sm text-14 [&_svg]:size-4',
  'icon-sm': 'size-[30px] rounded-sm text-13 [&_svg]:size-3.5',
  'icon-round': 'size-9 rounded-pill text-14 [&_svg]:size-4',
  'icon-xs': 'size-7 rounded-sm text-13 [&_svg]:size-3.5',
}

type DrawnSize = keyof typeof SIZES
export type ButtonSize = DrawnSize | 'default'

const look = cva(
  [
    'inline-flex cursor-pointer items-center justify-center gap-1.5 border-0 whitespace-nowrap no-underline select-none',
    'transition-[background-color,color,box-shadow,filter,scale] duration-micro',
    'active:duration-panel active:ease-spring motion-safe:active:scale-97',
    // If the title of an unavailable button explains why, the caller adds the class
    // `disabled:pointer-events-auto`. If a press explains it, the caller sets only `aria-disabled`
    // and adds `aria-disabled:pointer-events-auto`.
    'disabled:pointer-events-none disabled:cursor-default disabled:opacity-40 aria-disabled:pointer-events-none aria-disabled:opacity-40',
    '[&_svg]:pointer-events-none [&_svg]:shrink-0',
  ],
  {
    variants: { level: LEVELS, size: SIZES, block: { true: 'w-full' } },
    compoundVariants: [
      { level: 'link', class: 'h-auto rounded-4 p-0 motion-safe:active:scale-100' },
      { level: 'link', size: ['icon', 'icon-sm', 'icon-xs', 'icon-round'], class: 'size-auto' },
    ],
  },
)

const isLegacy = (variant: ButtonVariant): variant is keyof typeof LEGACY_LEVEL =>
  variant in LEGACY_LEVEL

const buttonLevel = (variant: ButtonVariant = 'secondary'): ButtonLevel =>
  isLegacy(variant) ? LEGACY_LEVEL[variant] : variant

const buttonSize = (size: ButtonSize = 'md'): DrawnSize => (size === 'default' ? 'md' : size)

export const buttonVariants = (
  variant?: ButtonVariant,
  size?: ButtonSize,
  block = false,
  className?: string,
) => cn(look({ level: buttonLevel(variant), size: buttonSize(size), block }), className)

export type ButtonProps = ComponentProps<'button'> & {
  variant?: ButtonVariant
  size?: ButtonSize
  block?: boolean
  /** Passes the styles and attributes to the only child, such as a link. */
  asChild?: boolean
  /** The cost of a click, shown in a chip before the label. */
  cost?: string | number
}

export function Button({
  variant,
  size,
  block,
  asChild = false,
  cost,
  className,
  children,
  ...rest
}: ButtonProps) {
  const kept = useKeptFocus(rest)
  const marks = {
    'data-slot': 'button',
    'data-variant': buttonLevel(variant),
    'data-size': buttonSize(size),
    className: buttonVariants(variant, size, block, className),
  }
  if (asChild) {
    return (
      <Slot.Root {...marks} {...rest}>
        {children}
      </Slot.Root>
    )
  }
  return (
    <button {...marks} {...kept}>
      {withCost(cost, children)}
    </button>
  )
}

/**
 * The browser removes the focus from a button that becomes disabled, so the next key press would do
 * nothing. A button that was pressed with a key or a screen reader is therefore only marked as
 * disabled until it loses the focus. So is a button below a dialog, which returns the focus to it.
 */
function useKeptFocus(button: ComponentProps<'button'>): ComponentProps<'button'> {
  const { disabled, onClick, onKeyDown, onBlur } = button
  /** This button, if it must be able to have the focus while it is disabled. Otherwise null. */
  const [keeper, setKeeper] = useState<Element | null>(null)
  const isKept = keeper !== null && disabled === true
  const onEnabled = useEffectEvent(() => {
    // Enter that is still held when the action ends, or is pressed just after, would start it again.
    if (keeper !== null && keeper === document.activeElement) guardKeys()
  })
  useLayoutEffect(() => {
    if (!disabled) onEnabled()
  }, [disabled])
  return {
    ...button,
    ...(isKept && { disabled: false, 'aria-disabled': true, 'data-kept': true }),
    onClick(event) {
      if (isKept) {
        event.preventDefault()
        event.stopPropagation()
        return
      }
      // Keys and screen readers click with a `detail` of 0. So does Enter in a field of the form, but
      // then the focus stays in the field.
      if (event.detail === 0 && event.currentTarget === document.activeElement) {
        setKeeper(event.currentTarget)
      }
      onClick?.(event)
    },
    onKeyDown(event) {
      // Releasing the space bar presses a button, which may be enabled again by then.
      if (isKept && event.key === ' ') event.preventDefault()
      onKeyDown?.(event)
    },
    onBlur(event) {
      // An inline sheet is part of the page.
      const dialog = event.relatedTarget?.closest(`:is(${LAYER}):not([data-placement=inline])`)
      const isBelowDialog = dialog?.contains(event.currentTarget) === false
      if (hasLeftField(event)) setKeeper(isBelowDialog ? event.currentTarget : null)
      onBlur?.(event)
    },
  }
}

const withCost = (cost: string | number | undefined, children: ReactNode) =>
  cost == null ? (
    children
  ) : (
    <>
      <CreditCost divided>{cost}</CreditCost>
      {children}
    </>
  )
