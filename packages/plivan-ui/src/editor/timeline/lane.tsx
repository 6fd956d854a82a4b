import type { ReactNode } from 'react'

/** In px. */
export const LABELS_WIDTH = 84
export const ROW_HEIGHT = 34
export const BAR_INSET = 3

interface LaneProps {
  label?: string
  className?: string
  children: ReactNode
}

/** Its label stays in sight while the lane scrolls. */
export const Lane = ({ label, className, children }: LaneProps) => (
  <div className={`flex ${className ?? ''}`}>
    <span
      className="sticky left-0 z-4 flex shrink-0 items-center bg-bg-2 pl-5 text-12 text-ink-3"
      style={{ width: LABELS_WIDTH }}
    >
      {label}
    </span>
    <div className="min-w-0 flex-1">{children}</div>
  </div>
)

/** Shows how long the source is where no bar lies. */
export const Groove = ({ top, width }: { top: number; width: number }) => (
  <span className="absolute left-0 h-[30px] rounded-4 bg-glass-1" style={{ top, width }} />
)
