import { type ComponentProps, type ReactNode, useEffect, useEffectEvent } from 'react'
import { cn } from '../../lib/cn.ts'
import { usePressGuard } from '../layers/press-guard.tsx'
import './selection-bar.css'

type SelectionBarProps = ComponentProps<'div'> & {
  /** The accessible name of the toolbar. */
  label: string
  /** The number of picked items, or the action in progress. */
  count: ReactNode
  /** A muted note after the count, such as how many picked items are out of view. */
  note?: ReactNode
  /** Called on Escape, unless a layer above the page handles the key. */
  onClear?: () => void
}

/** The actions for the picked items. The bar floats above the lower edge of the page's sheet. */
export function SelectionBar({
  label,
  count,
  note,
  onClear,
  className,
  children,
  ...rest
}: SelectionBarProps) {
  const clear = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.defaultPrevented) onClear?.()
  })
  useEffect(() => {
    window.addEventListener('keydown', clear)
    return () => window.removeEventListener('keydown', clear)
  }, [])

  // The bar may appear on top of the next item that the operator is about to pick.
  const { region } = usePressGuard()

  return (
    <div
      data-slot="selection-bar"
      role="toolbar"
      aria-label={label}
      className={cn(
        'over-sheet z-30 mx-auto flex h-13 w-fit animate-rise items-center gap-2 rounded-14 bg-pop pr-[9px] pl-[17px] shadow-pop backdrop-blur-frost',
        className,
      )}
      {...region}
      {...rest}
    >
      <output className="flex shrink-0 items-center gap-2.5 text-14 font-semibold tabular-nums">
        {count}
      </output>
      {note && <span className="truncate text-13 text-ink-3">{note}</span>}
      {children}
    </div>
  )
}
