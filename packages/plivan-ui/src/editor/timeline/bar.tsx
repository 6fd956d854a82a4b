import type { ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import type { Bar as Span } from '../document/bars.ts'
import { focusWordsField } from '../edit-words.ts'
import type { BarKind } from '../layers/bar-kind.ts'

/** Each kind's colour at 28 %, or 18 % in the light theme, with the full colour at the left edge. */
const KINDS: Record<BarKind, string> = {
  text: 'bg-violet/28 text-violet-text before:bg-violet light:bg-violet/18',
  sticker: 'bg-pink/28 text-pink-text before:bg-pink light:bg-pink/18',
  moving: 'bg-coral/28 text-coral-text before:bg-coral light:bg-coral/18',
  captions: 'bg-cyan/28 text-cyan-text before:bg-cyan light:bg-cyan/18',
}

/** The padding on either side of the bar's label, in px. */
const PADDING = 10

interface BarProps extends Span {
  id: string
  kind: BarKind
  label: string
  selected: boolean
  dragging: boolean
  pxPerSecond: number
  /** From the lane's left edge to the start of the film, in px. */
  offset: number
  top: number
  onPointerDown: (event: React.PointerEvent<HTMLElement>) => void
  onSelect: () => void
  children: ReactNode
}

/**
 * An overlay or a caption line on the timeline. Dragging its body moves it, dragging an end trims
 * it.
 */
export const Bar = ({
  id,
  kind,
  label,
  selected,
  dragging,
  start,
  end,
  pxPerSecond,
  offset,
  top,
  onPointerDown,
  onSelect,
  children,
}: BarProps) => {
  // A gap of 2 px keeps neighbours apart.
  const width = Math.max((end - start) * pxPerSecond - 2, 6)
  return (
    <button
      type="button"
      data-bar={id}
      data-kind={kind}
      aria-label={label}
      title={label}
      aria-pressed={selected}
      onPointerDown={onPointerDown}
      onClick={onSelect}
      onDoubleClick={focusWordsField}
      className={cn(
        'group/bar absolute flex h-6 min-w-1.5 items-center overflow-hidden rounded-4 text-12 font-medium whitespace-nowrap -outline-offset-2 select-none before:absolute before:inset-y-0 before:left-0 before:w-[3px]',
        'aria-pressed:z-1 aria-pressed:shadow-[0_0_0_2px_var(--color-blue)] aria-pressed:before:hidden',
        dragging && 'z-2 cursor-grabbing opacity-90',
        KINDS[kind],
      )}
      style={{
        left: offset + start * pxPerSecond,
        width,
        top,
        paddingInline: PADDING,
      }}
    >
      <Grip edge="start" className="left-0" />
      {/* Short bars have no room for a label. There may be dozens of them, so their labels are
          not laid out. */}
      {width > 2 * PADDING && <span className="truncate">{children}</span>}
      <Grip edge="end" className="right-0" />
    </button>
  )
}

const Grip = ({ edge, className }: { edge: 'start' | 'end'; className: string }) => (
  <span
    data-grip={edge}
    className={cn(
      'absolute inset-y-0 w-2 cursor-ew-resize group-aria-pressed/bar:bg-blue',
      'after:absolute after:inset-y-1.5 after:left-[3px] after:w-0.5 after:rounded-2 after:bg-white after:opacity-0 group-aria-pressed/bar:after:opacity-100',
      className,
    )}
  />
)
