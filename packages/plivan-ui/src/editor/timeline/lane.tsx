import type { ReactNode } from 'react'

/** In px. */
export const LABELS_WIDTH = 84
export const ROW_HEIGHT = 34
export const BAR_INSET = 3
const GROOVE_HEIGHT = 30

interface LaneProps {
  label?: string
  /** The height of the row next to the label, in px. */
  labelHeight?: number
  className?: string
  children: ReactNode
}

/** A row of the timeline. Its label stays visible while the row scrolls. */
export const Lane = ({ label, labelHeight = GROOVE_HEIGHT, className, children }: LaneProps) => (
  <div className={`flex ${className ?? ''}`}>
    <div
      className="sticky left-0 z-4 shrink-0 bg-bg-2 pl-4.5 text-12 text-ink-3"
      style={{ width: LABELS_WIDTH }}
    >
      {label && (
        // Sticks below the ruler.
        <span className="sticky top-6 flex items-center" style={{ height: labelHeight }}>
          {label}
        </span>
      )}
    </div>
    <div className="min-w-0 flex-1">{children}</div>
  </div>
)

/** A background that shows the length of the lane where it has no bars. */
export const Groove = ({ top, width }: { top: number; width: number }) => (
  <span
    className="absolute left-0 rounded-4 bg-glass-1"
    style={{ top, width, height: GROOVE_HEIGHT }}
  />
)
