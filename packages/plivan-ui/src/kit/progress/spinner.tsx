import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

export type SpinnerSize = 'sm' | 'md' | 'lg'
/** "current" takes the colour of the text around it. */
export type SpinnerTone = 'blue' | 'current'

const RINGS: Record<SpinnerSize, string> = {
  sm: 'size-3 border-[1.5px]',
  md: 'size-4 border-2',
  lg: 'size-7 border-2',
}

type SpinnerProps = ComponentProps<'span'> & { size?: SpinnerSize; tone?: SpinnerTone }

export const Spinner = ({ size = 'md', tone = 'blue', className, ...rest }: SpinnerProps) => (
  <span
    data-slot="spinner"
    data-size={size}
    data-tone={tone}
    aria-hidden
    className={cn(
      'inline-block shrink-0 animate-spin rounded-pill',
      RINGS[size],
      tone === 'blue' ? 'border-blue-line border-t-blue' : 'border-current border-r-transparent',
      className,
    )}
    {...rest}
  />
)

type SpinnerChipProps = ComponentProps<'output'> & { tone?: 'blue' | 'quiet' }

export const SpinnerChip = ({ tone = 'blue', className, children, ...rest }: SpinnerChipProps) => (
  <output
    data-slot="spinner-chip"
    data-tone={tone}
    className={cn(
      'inline-flex h-[30px] items-center gap-2 rounded-pill pr-3 pl-2.5 text-13 font-medium whitespace-nowrap',
      tone === 'blue' ? 'bg-blue-tint text-blue-text' : 'bg-glass-1 text-ink-2',
      className,
    )}
    {...rest}
  >
    <Spinner />
    {children}
  </output>
)

const LOADING_TONES = { muted: 'text-ink-3', blue: 'text-blue-text', current: '' }
const LOADING_SIZES = {
  sm: { ring: 'sm', className: 'size-3.5' },
  md: { ring: 'md', className: '' },
} as const

type LoadingSpinnerProps = {
  size?: keyof typeof LOADING_SIZES
  tone?: keyof typeof LOADING_TONES
  label?: ReactNode
  className?: string
}

export function LoadingSpinner({
  size = 'md',
  tone = 'muted',
  label,
  className,
}: LoadingSpinnerProps) {
  const { ring, className: ringClass } = LOADING_SIZES[size]
  const colour = LOADING_TONES[tone]
  const ringTone = tone === 'blue' ? 'blue' : 'current'
  if (label == null) {
    return <Spinner size={ring} tone={ringTone} className={cn(ringClass, colour, className)} />
  }
  return (
    <output className={cn('inline-flex items-center gap-2 text-14', colour, className)}>
      <Spinner size={ring} tone={ringTone} className={ringClass} />
      {label}
    </output>
  )
}

type LoadingPlaceholderProps = { height?: string; message?: ReactNode; className?: string }

export const LoadingPlaceholder = ({
  height = 'h-32',
  message = 'Loading...',
  className,
}: LoadingPlaceholderProps) => (
  <div
    className={cn(
      'flex flex-col items-center justify-center gap-2.5 text-14 text-ink-3',
      height,
      className,
    )}
  >
    <LoadingSpinner />
    {message}
  </div>
)
