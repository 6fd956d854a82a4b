import { LIBRARY_CREATOR_ME, type LibraryFacets } from '@plivan/contract/records/library-query.ts'
import { useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { FilterMenu, MenuFoot } from '../../kit/filters/filter-menu.tsx'
import { DropdownMenuCheckboxItem } from '../../kit/layers/menu.tsx'
import { Avatar } from '../../kit/look/avatar.tsx'
import { useLibraryTeam } from '../entry/library-team.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { type Creators, normalizeLibraryCreatedBy } from './creators.ts'
import { libraryCreatedByValue } from './filter-words.ts'
import { keepMenuOpen } from './keep-menu-open.ts'
import { RowCount } from './row-count.tsx'

interface LibraryCreatorsMenuProps {
  value: Creators
  facets: LibraryFacets | null
  onChange: (creators: Creators) => void
}

/**
 * Filters the Library by the members who made the items. Hidden from an operator who works alone,
 * unless the filter is set.
 */
export function LibraryCreatorsMenu({ value, facets, onChange }: LibraryCreatorsMenuProps) {
  const [open, setOpen] = useState(false)
  const members = useLibraryTeam()
  const user = usePlivan(({ session }) => session?.user)
  const me = members.find(({ id, email }) => id === user?.id || email === user?.email)
  const others = members.filter((member) => member !== me)
  if (others.length === 0 && value.length === 0) return null

  const nameOf = (id: string) => members.find((member) => member.id === id)?.name ?? null
  const counts = facets?.createdBy
  const ownCount = counts && (counts[me?.id ?? ''] ?? 0) + (counts.none ?? 0)
  const row = (id: string, name: string, avatarUrl: string | null | undefined, count?: number) => (
    <DropdownMenuCheckboxItem
      key={id}
      indicator="box"
      checked={value.includes(id)}
      onSelect={keepMenuOpen}
      onCheckedChange={(on) =>
        onChange(normalizeLibraryCreatedBy(on ? [...value, id] : value.filter((one) => one !== id)))
      }
    >
      <Avatar name={name} {...(avatarUrl && { src: avatarUrl })} size="sm" />
      <span className="truncate">{id === LIBRARY_CREATOR_ME ? COPY.filters.me : name}</span>
      <RowCount count={count} />
    </DropdownMenuCheckboxItem>
  )

  return (
    <FilterMenu
      kind="created-by"
      icon="users"
      name={COPY.filters.createdBy}
      value={libraryCreatedByValue(value, nameOf)}
      rawValue={value.join()}
      on={value.length > 0}
      open={open}
      onOpenChange={setOpen}
      wide
    >
      {row(LIBRARY_CREATOR_ME, user?.name ?? COPY.filters.me, me?.avatarUrl, ownCount)}
      {others.map(({ id, name, email, avatarUrl }) =>
        row(id, name || email, avatarUrl, counts && (counts[id] ?? 0)),
      )}
      <MenuFoot
        clearDisabled={value.length === 0}
        onClear={() => onChange([])}
        onDone={() => setOpen(false)}
      />
    </FilterMenu>
  )
}
