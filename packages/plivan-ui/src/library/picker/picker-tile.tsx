import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { memo } from 'react'
import { CheckboxMark } from '../../kit/fields/checkbox.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { cn } from '../../lib/cn.ts'
import { RenderTile } from '../entry/render-tile.tsx'
import { PICKER_COPY } from './picker-copy.ts'

interface PickerTileProps {
  item: LibraryItem
  /** Whether the tile is ticked. */
  on: boolean
  /** Whether the item is already used in the place to which the picked items will be added. */
  here: boolean
  onToggle: (item: LibraryItem, ticked: boolean) => void
}

export const PickerTile = memo(({ item, on, here, onToggle }: PickerTileProps) => (
  <label className="group relative block w-fit min-w-0 cursor-pointer" title={item.name}>
    <input
      type="checkbox"
      checked={on}
      aria-label={item.name}
      onChange={(event) => onToggle(item, event.currentTarget.checked)}
      className="peer absolute inset-0 z-10 size-full cursor-pointer opacity-0"
    />
    <span
      className={cn(
        'block h-56 rounded-md ring-offset-2 ring-offset-bg-4 peer-focus-visible:ring-2 peer-focus-visible:ring-focus',
        on && 'ring-2 ring-blue',
        here && 'opacity-60',
      )}
    >
      <RenderTile item={item} />
    </span>
    <CheckboxMark
      checked={on}
      className={cn(
        'absolute top-2 right-2 size-5',
        !on && 'bg-black/45 inset-shadow-[0_0_0_1.5px_#fff]',
      )}
    />
    {here && (
      <Badge tone="overlay" className="absolute top-2 left-2">
        {PICKER_COPY.runsHere}
      </Badge>
    )}
    {/* Limits the name to the width of the picture. */}
    <span className="mt-1.5 flex">
      <span dir="auto" className="w-0 flex-1 truncate text-left text-13 text-ink-1">
        {item.name}
      </span>
    </span>
  </label>
))
