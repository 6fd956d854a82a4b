import type { LibraryFacets } from '@plivan/contract/records/library-query.ts'
import { FilterMenu } from '../../kit/filters/filter-menu.tsx'
import { DropdownMenuRadioGroup, DropdownMenuRadioItem } from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { LIBRARY_TABS, type LibraryTab } from '../feed/feed-filter.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { libraryTabOf } from './library-filter.ts'
import { RowCount } from './row-count.tsx'

const ICONS = { all: 'grid', video: 'video', image: 'image' } as const

interface LibraryTypeMenuProps {
  value: LibraryTab
  facets: LibraryFacets | null
  onPick: (type: LibraryTab) => void
}

export const LibraryTypeMenu = ({ value, facets, onPick }: LibraryTypeMenuProps) => (
  <FilterMenu
    kind="type"
    icon="film"
    name={COPY.filters.type}
    value={COPY.tabs[value]}
    rawValue={value}
    on={value !== 'all'}
  >
    <DropdownMenuRadioGroup value={value} onValueChange={(type) => onPick(libraryTabOf(type))}>
      {LIBRARY_TABS.map((tab) => (
        <DropdownMenuRadioItem key={tab} value={tab}>
          <Icon name={ICONS[tab]} size={16} />
          {COPY.tabs[tab]}
          <RowCount count={typeCount(facets, tab)} />
        </DropdownMenuRadioItem>
      ))}
    </DropdownMenuRadioGroup>
  </FilterMenu>
)

/** The server counts finished and uploaded pictures separately; the menu adds them up. */
function typeCount(facets: LibraryFacets | null, tab: LibraryTab) {
  if (!facets?.type) return null
  const { image = 0, image_ad: ads = 0, video = 0 } = facets.type
  return { all: image + ads + video, video, image: image + ads }[tab]
}
