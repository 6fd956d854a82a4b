import type { ComponentProps, MouseEvent, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'

type ChipProps = ComponentProps<'button'> & {
  selected?: boolean
  /** Makes the chip a toggle button. */
  onSelectedChange?: (selected: boolean) => void
  size?: 'sm' | 'md'
  ai?: boolean
  /** For chips that add something. */
  dashed?: boolean
  icon?: ReactNode
  /** A badge after the label. It stays readable when the chip is disabled. */
  tag?: ReactNode
  /** A removable chip shows no tag. */
  onRemove?: () => void
  removeLabel?: string
}

export function Chip({
  selected = false,
  onSelectedChange,
  size = 'md',
  ai = false,
  dashed = false,
  icon,
  tag,
  onRemove,
  removeLabel = 'Remove',
  disabled = false,
  onClick,
  type = 'button',
  className,
  children,
  ...rest
}: ChipProps) {
  const surface = surfaceClass(selected, dashed)
  const look = cn(BASE, SIZES[size], (selected || ai) && 'text-ink-1 [&_svg]:text-blue-text')
  const marks = { 'data-slot': 'chip', 'data-size': size, 'data-selected': selected || undefined }
  const action = {
    type,
    disabled,
    // In a group of radio chips the caller sets `aria-checked` instead.
    'aria-pressed': onSelectedChange && !rest.role ? selected : undefined,
    onClick(event: MouseEvent<HTMLButtonElement>) {
      onClick?.(event)
      if (!event.defaultPrevented) onSelectedChange?.(!selected)
    },
  }
  const label = (
    <>
      {icon}
      <span className="truncate">{children}</span>
    </>
  )

  if (onRemove) {
    const Label = onSelectedChange || onClick ? 'button' : 'span'
    return (
      <span
        {...marks}
        className={cn(look, surface, 'gap-0.5 pr-1.5', disabled && DIMMED, className)}
        {...rest}
      >
        <Label
          data-slot="chip-label"
          className={cn(LABEL, 'h-full rounded-pill')}
          {...(Label === 'button' && action)}
        >
          {label}
        </Label>
        <RemoveButton label={removeLabel} disabled={disabled} onClick={() => onRemove()} />
      </span>
    )
  }

  const onlyTagStays = disabled && Boolean(tag)
  return (
    <button
      {...marks}
      {...action}
      className={cn(
        look,
        'disabled:pointer-events-none',
        onlyTagStays ? 'isolate' : [surface, hoverClass(selected, dashed)].join(' '),
        disabled && !onlyTagStays && DIMMED,
        className,
      )}
      {...rest}
    >
      {onlyTagStays && (
        <span
          data-slot="chip-surface"
          className={cn('absolute inset-0 -z-10 rounded-pill opacity-40', surface)}
        />
      )}
      <span data-slot="chip-label" className={cn(LABEL, onlyTagStays && 'opacity-40')}>
        {label}
      </span>
      {tag}
    </button>
  )
}

const BASE =
  'relative inline-flex max-w-full items-center gap-1.5 rounded-pill whitespace-nowrap text-ink-2 transition-colors duration-micro select-none [&_svg]:shrink-0'
const LABEL = 'inline-flex min-w-0 items-center gap-1.5'
const DIMMED = 'pointer-events-none opacity-40'
const SIZES = {
  sm: 'h-7 px-2.5 text-12 [&_svg]:size-3',
  md: 'h-8 px-3 text-13 [&_svg]:size-3.5',
}

function surfaceClass(selected: boolean, dashed: boolean) {
  if (selected) return 'bg-blue-tint inset-shadow-[0_0_0_1px_var(--color-blue-line)]'
  return dashed ? 'border border-dashed border-line-4' : 'bg-glass-2'
}

function hoverClass(selected: boolean, dashed: boolean) {
  if (selected) return ''
  return dashed ? 'hover:bg-glass-1 hover:text-ink-1' : 'hover:bg-glass-3 hover:text-ink-1'
}

type RemoveButtonProps = ComponentProps<'button'> & { label: string }

const RemoveButton = ({ label, ...rest }: RemoveButtonProps) => (
  <button
    type="button"
    data-slot="chip-remove"
    aria-label={label}
    title={label}
    className="inline-flex size-5 shrink-0 items-center justify-center rounded-pill text-ink-3 transition-colors duration-micro hover:bg-glass-3 hover:text-ink-1 [&_svg]:size-3 [&_svg]:text-current"
    {...rest}
  >
    <Icon name="x" size={12} />
  </button>
)

export const Chips = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div data-slot="chips" className={cn('flex flex-wrap items-center gap-2', className)} {...rest} />
)
