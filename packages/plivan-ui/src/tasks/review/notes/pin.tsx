import { cn } from '../../../lib/cn.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import type { Point } from './pressed-point.ts'
import type { ShownPin } from './shown-pins.ts'

interface PinBadgeProps {
  n: number
  /** Whether the pin is still being placed. */
  pending?: boolean
  className?: string
}

/** A drop-shaped badge with the number of a note. Its tip points down. */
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
  /** The position, in percent of the picture's width and height. */
  x: number
  y: number
}

interface PinsProps {
  pins: readonly ShownPin[]
  /** The pin that is being placed. */
  pending: Point | null
}

/** The numbered pins of the notes on a picture. */
export const Pins = ({ pins, pending }: PinsProps) => (
  <>
    {pins.map(({ x, y }, place) => (
      <Pin key={place} x={x} y={y} n={place + 1} />
    ))}
    {pending && <Pin x={pending.x} y={pending.y} n={pins.length + 1} pending />}
  </>
)

/** Marks a place on a picture with the tip of the drop. */
const Pin = ({ x, y, n, pending, className }: PinProps) => (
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
