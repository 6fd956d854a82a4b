import { cn } from '../../../lib/cn.ts'
import { REVIEW_COPY } from '../review-copy.ts'

interface PinBadgeProps {
  n: number
  /** It is being placed. */
  pending?: boolean
  className?: string
}

/** A drop with the number of a note. Its tip points down. */
export const PinBadge = ({ n, pending = false, className }: PinBadgeProps) => (
  <span
    aria-hidden
    data-pending={pending || undefined}
    className={cn(
      'grid size-[22px] shrink-0 -rotate-45 place-items-center rounded-pill rounded-bl-none shadow-pop',
      pending ? 'bg-accent text-white' : 'bg-white text-[#15161b]',
      className,
    )}
  >
    <span className="rotate-45 text-11 font-semibold tabular-nums">{n}</span>
  </span>
)

interface PinProps extends PinBadgeProps {
  /** Its place, in percent of the picture's width and height. */
  x: number
  y: number
}

/** Marks a place on a picture. The tip of the drop is the place. */
export const Pin = ({ x, y, n, pending, className }: PinProps) => (
  <span
    role="img"
    aria-label={REVIEW_COPY.notes.pin(n)}
    style={{ left: `${x}%`, top: `${y}%` }}
    className="pointer-events-none absolute size-0 motion-safe:animate-pop-in"
  >
    <PinBadge
      n={n}
      pending={pending ?? false}
      // The tip lies below the middle by half the diagonal of the drop.
      className={cn('absolute top-[-26.5px] left-[-11px]', className)}
    />
  </span>
)
