import { useState } from 'react'
import { useProducts } from '../../../brands/entry/use-products.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { FilterBar } from '../../../kit/filters/filter-bar.tsx'
import { FilterSearch } from '../../../kit/filters/filter-search.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { CAMPAIGNS_COPY as COPY } from '../../campaigns-copy.ts'
import { GroupDialog } from '../../forms/group-dialog.tsx'
import { groupRows } from '../../rows/campaign-rows.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'
import { FiguresTime } from '../figures-time.tsx'
import { CampaignsTable } from './campaigns-table.tsx'
import { useFoldedGroups } from './folded-groups.ts'

/** Lists every group with its campaigns. */
export function GroupsTab({ data }: { data: CampaignsData }) {
  const { find } = useProducts()
  const [search, setSearch] = useState('')
  const [creating, setCreating] = useState(false)
  const folded = useFoldedGroups()
  const groups = groupRows(data, search, (productId) => find(productId)?.name ?? '')

  return (
    <>
      <FilterBar
        className="mb-3"
        search={
          <FilterSearch
            value={search}
            onValueChange={setSearch}
            placeholder={COPY.groups.search}
            className="w-58"
          />
        }
        actions={
          <>
            <FiguresTime />
            <Button size="sm" onClick={() => setCreating(true)}>
              <Icon name="folder" />
              {ARRANGE_COPY.groups.create}
            </Button>
          </>
        }
      />
      <CampaignsTable
        label={COPY.title}
        head={COPY.columns.group}
        rows={groups}
        campaigns={groups.flatMap((group) => group.campaigns)}
        data={data}
        levels={{
          // Opens all groups during a search, so that no match is hidden.
          isOpen: (row) => row.kind === 'group' && (search !== '' || folded.isOpen(row)),
          onToggle: (row) => row.kind === 'group' && folded.toggle(row),
          innerOf: (row) => (row.kind === 'group' ? row.campaigns : []),
        }}
        message={
          search ? <NoMatch search={search} onClear={() => setSearch('')} /> : COPY.groups.empty
        }
      />
      <GroupDialog group={creating ? 'new' : null} data={data} onClose={() => setCreating(false)} />
    </>
  )
}

const NoMatch = ({ search, onClear }: { search: string; onClear: () => void }) => (
  <span className="flex items-center gap-3">
    {COPY.groups.noMatch(search)}
    <Button variant="link" onClick={onClear}>
      {COPY.groups.clearSearch}
    </Button>
  </span>
)
