import { type ComponentProps, type ReactNode, useId } from 'react'
import { tileClass } from '../../kit/tiles/tile.ts'
import { cn } from '../../lib/cn.ts'

type PressTileProps = Omit<ComponentProps<'div'>, 'onClick' | 'title'> & {
  on: boolean
  label: string
  /** Screen readers read this after the label. */
  line?: string | undefined
  title?: string | undefined
  /** True if the service makes this choice. */
  ai?: boolean
  onPress: () => void
  children: ReactNode
}

const AI_LOOK = {
  on: 'bg-purple-tint inset-shadow-[0_0_0_1.5px_var(--color-purple)] hover:bg-purple-tint',
  off: 'hover:bg-purple-tint',
}

/**
 * A card that the operator selects by clicking it. The button lies behind the content, so that the
 * card can contain other controls. These need the class `pointer-events-auto`.
 */
export function PressTile(props: PressTileProps) {
  const { on, label, line, title, ai = false, onPress, className, children, ...rest } = props
  const lineId = useId()
  return (
    <div
      data-slot="press-tile"
      className={cn(tileClass(on), 'relative min-w-0', ai && AI_LOOK[on ? 'on' : 'off'], className)}
      {...rest}
    >
      <button
        type="button"
        aria-pressed={on}
        aria-label={label}
        aria-describedby={line ? lineId : undefined}
        title={title}
        onClick={onPress}
        className="absolute inset-0 cursor-pointer rounded-md"
      />
      {line && (
        <span id={lineId} hidden>
          {line}
        </span>
      )}
      <div className="pointer-events-none relative flex h-full flex-col">{children}</div>
    </div>
  )
}
