import type { ReactNode } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import { tileClass } from '../../../kit/tiles/tile.ts'
import { cn } from '../../../lib/cn.ts'

interface ChoiceTileProps {
  selected: boolean
  leading: ReactNode
  title: string
  sub?: string | undefined
  onPress: () => void
}

export const ChoiceTile = ({ selected, leading, title, sub, onPress }: ChoiceTileProps) => (
  <button
    type="button"
    aria-pressed={selected}
    onClick={onPress}
    className={cn(tileClass(selected), 'flex min-w-0 items-center gap-3 p-2.5 text-left')}
  >
    {leading}
    <span className="min-w-0 flex-1">
      <span className="block truncate text-14 font-medium" title={title}>
        {title}
      </span>
      {sub && <span className="block truncate text-12 text-ink-3">{sub}</span>}
    </span>
    {selected && (
      <span
        aria-hidden
        className="flex size-5 shrink-0 items-center justify-center rounded-pill bg-accent text-white"
      >
        <Icon name="check" size={12} strokeWidth={3} />
      </span>
    )}
  </button>
)
