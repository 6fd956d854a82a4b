import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'

const VARIANTS = {
  default: 'bg-bg-3 shadow-card',
  /** For AI-written summaries. */
  ai: 'bg-bg-3 bg-linear-to-b from-blue-tint to-transparent to-40% shadow-card',
}

export type CardVariant = keyof typeof VARIANTS

type CardProps = ComponentProps<'div'> & {
  variant?: CardVariant
  /** Gives the card the same padding on all sides. Without it, each part sets its own. */
  padded?: boolean
  selectable?: boolean
  selected?: boolean
}

/** `--card-pad` is the distance from the card's edges to its head, content, foot and rows. */
export const Card = ({
  variant = 'default',
  padded = false,
  selectable = false,
  selected = false,
  className,
  ...rest
}: CardProps) => (
  <div
    data-slot="card"
    data-variant={variant}
    data-selected={selected || undefined}
    className={cn(
      'flex min-w-0 flex-col rounded-14 text-14 [--surface:var(--color-bg-3)]',
      VARIANTS[variant],
      padded ? 'p-5 [--card-pad:0px]' : '[--card-pad:20px]',
      selectable && 'cursor-pointer transition-shadow duration-micro hover:shadow-edge-strong',
      selected && 'shadow-ring-select hover:shadow-ring-select',
      className,
    )}
    {...rest}
  />
)

export const CardHeader = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="card-header"
    className={cn('flex min-w-0 items-center gap-2.5 px-(--card-pad) pt-(--card-pad)', className)}
    {...rest}
  />
)

type CardTitleProps = ComponentProps<'h3'> & {
  /** "h2" is for a card that is not inside a section of its page. */
  as?: 'h2' | 'h3'
}

export const CardTitle = ({ as: Heading = 'h3', className, children, ...rest }: CardTitleProps) => (
  <Heading
    data-slot="card-title"
    className={cn('min-w-0 text-14 font-semibold text-ink-1', className)}
    {...rest}
  >
    {children}
  </Heading>
)

/** Small muted text at the end of the head. */
export const CardMeta = ({ className, ...rest }: ComponentProps<'span'>) => (
  <span
    data-slot="card-meta"
    className={cn('ml-auto shrink-0 text-12 text-ink-3', className)}
    {...rest}
  />
)

export const CardContent = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="card-content"
    className={cn(
      'flex min-w-0 flex-col px-(--card-pad) pt-4 pb-(--card-pad) first:pt-(--card-pad)',
      className,
    )}
    {...rest}
  />
)

export const CardFooter = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="card-footer"
    className={cn(
      'mt-auto flex flex-wrap items-center gap-2 px-(--card-pad) pb-(--card-pad) not-last:pb-4',
      className,
    )}
    {...rest}
  />
)
