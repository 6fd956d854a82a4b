import { type CSSProperties, type ReactNode, useRef } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import { MediaButton } from '../../../kit/media/media-button.tsx'
import { useScrollEdges } from '../../../kit/watch/scroll-edges.ts'
import { cn } from '../../../lib/cn.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { useDragScroll } from './drag-scroll.ts'
import type { RowShape } from './row-shape.ts'

const COPY = REVIEW_COPY.row

const ARROW_PX = 32

interface ReviewRowProps {
  label: string
  shape: RowShape
  /** The height of the pictures in px, excluding the text below them. */
  height: number
  /** The data of the tiles. When it changes, the row checks again whether it can scroll. */
  watch: unknown
  children: ReactNode
}

/** A row of tiles that scrolls when they do not all fit. */
export function ReviewRow({ label, shape, height, watch, children }: ReviewRowProps) {
  const track = useRef<HTMLUListElement>(null)
  const { before, after, scroll } = useScrollEdges(track, watch)
  useDragScroll(track)
  const middle = { top: (height - ARROW_PX) / 2 }
  return (
    <div data-shape={shape} className="relative -mx-1">
      <ul
        ref={track}
        aria-label={label}
        className="flex gap-3 overflow-x-auto p-1 data-dragging:cursor-grabbing data-dragging:select-none [&::-webkit-scrollbar]:hidden"
      >
        {children}
      </ul>
      {before && (
        <Arrow
          icon="chevron-left"
          title={COPY.earlier}
          className="left-2"
          style={middle}
          onClick={() => scroll(-1)}
        />
      )}
      {after && (
        <Arrow
          icon="chevron-right"
          title={COPY.later}
          className="right-2"
          style={middle}
          onClick={() => scroll(1)}
        />
      )}
    </div>
  )
}

interface ArrowProps {
  icon: 'chevron-left' | 'chevron-right'
  title: string
  className: string
  style: CSSProperties
  onClick: () => void
}

/** For the mouse only: the keyboard reaches every tile, and the row follows the focus. */
const Arrow = ({ icon, className, ...rest }: ArrowProps) => (
  <MediaButton
    aria-hidden
    tabIndex={-1}
    size="icon-round"
    className={cn('absolute size-8 bg-black/65', className)}
    {...rest}
  >
    <Icon name={icon} size={18} />
  </MediaButton>
)
