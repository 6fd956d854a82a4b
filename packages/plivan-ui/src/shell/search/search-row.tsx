import { whereOf } from '../../core/page-addresses.ts'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { SEARCH_COPY } from './search-copy.ts'
import { ACTIONS, type SearchEntry } from './static-entries.ts'

interface SearchRowProps {
  id: string
  entry: SearchEntry
  active: boolean
  onActive: () => void
  onPick: () => void
}

export const SearchRow = ({ id, entry, active, onActive, onPick }: SearchRowProps) => (
  <div
    id={id}
    role="option"
    aria-selected={active}
    tabIndex={-1}
    data-testid="search-item"
    data-active={active ? 1 : 0}
    // Not `onPointerEnter`, because a row that scrolls under a resting pointer must not be
    // highlighted.
    onPointerMove={() => {
      if (!active) onActive()
    }}
    onMouseDown={(event) => {
      // Keeps the focus in the search field.
      event.preventDefault()
      if (event.button === 0) onPick()
    }}
    className="flex h-full cursor-pointer items-center gap-3 rounded-sm px-2.5 select-none data-[active='1']:bg-glass-2"
  >
    <TileIcon size={32} tone={active ? 'blue' : 'neutral'} data-testid="search-item-icon">
      <Icon name={entry.ico} size={16} />
    </TileIcon>
    <span className="min-w-0 flex-1">
      <span className="flex items-center gap-1.5">
        <span className="truncate text-14 font-semibold text-ink-1">{entry.title}</span>
        {entry.archived && <Badge data-testid="search-item-archived">{SEARCH_COPY.archived}</Badge>}
      </span>
      <span className="block truncate text-12 text-ink-3">{entry.desc}</span>
    </span>
    <span className="shrink-0 text-12 text-ink-3">{searchHint(entry)}</span>
  </div>
)

/** For an action, the area that it opens. For everything else, its group. */
const searchHint = ({ group, route }: SearchEntry) => (group === ACTIONS ? whereOf(route) : group)
