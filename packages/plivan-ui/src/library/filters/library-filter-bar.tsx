import type { LibraryFacets } from '@plivan/contract/records/library-query.ts'
import type { ReactNode } from 'react'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { Switch } from '../../kit/fields/switch.tsx'
import { FilterBar } from '../../kit/filters/filter-bar.tsx'
import { FilterSearch } from '../../kit/filters/filter-search.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import type { FeedSupport } from '../feed/feed-state.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { LibraryCreatedMenu } from './created-menu.tsx'
import { LibraryCreatorsMenu } from './creators-menu.tsx'
import {
  changedFilterCount,
  DEFAULT_LIBRARY_STATUSES,
  type LibraryFilter,
} from './library-filter.ts'
import type { useLibraryAdsOnly } from './member-choices.ts'
import { LibraryProductMenu } from './product-menu.tsx'
import { LibraryStatusMenu } from './status-menu.tsx'
import { LibraryTypeMenu } from './type-menu.tsx'
import { useSearchBox } from './use-search-box.ts'

const COPY = LIBRARY_COPY.filters

interface LibraryFilterBarProps {
  filter: LibraryFilter
  onChange: (patch: Partial<LibraryFilter>) => void
  onClear: () => void
  facets: LibraryFacets | null
  statusCounts: LibraryFacets['status'] | null
  support: FeedSupport
  adsOnly: ReturnType<typeof useLibraryAdsOnly>
  actions: ReactNode
}

export function LibraryFilterBar({
  filter,
  onChange,
  onClear,
  facets,
  statusCounts,
  support,
  adsOnly,
  actions,
}: LibraryFilterBarProps) {
  const search = useSearchBox(filter.q, (q) => onChange({ q }))

  const switchAdsOnly = (on: boolean) =>
    adsOnly.set(on).catch((error: unknown) => {
      showFailure(error, 'library_ads_only', COPY.adsOnlyFailed)
    })

  return (
    <FilterBar
      search={
        <FilterSearch value={search.typed} onValueChange={search.type} onBlur={search.leave} />
      }
      changed={changedFilterCount(filter)}
      onClear={onClear}
      actions={
        <>
          <label title={COPY.adsOnlyTitle} className="flex items-center gap-2 text-13 text-ink-2">
            {COPY.adsOnly}
            <Switch
              size="sm"
              checked={adsOnly.on}
              disabled={adsOnly.loading}
              onCheckedChange={(on) => void switchAdsOnly(on)}
            />
          </label>
          {actions}
        </>
      }
      data-tour-anchor={TOUR_ANCHORS.libraryTabs}
      // Without icons, all filters fit into one row in a window 1360 px wide.
      className="@container mb-4 **:data-[slot=filter-icon]:@max-[1250px]:hidden"
    >
      <LibraryTypeMenu
        value={filter.type}
        facets={facets}
        onPick={(picked) => onChange({ type: picked })}
      />
      <LibraryProductMenu
        value={filter.product}
        facets={facets}
        onChange={(product) => onChange({ product })}
      />
      <LibraryCreatedMenu value={filter} facets={facets} onChange={onChange} />
      <LibraryStatusMenu
        value={filter.status}
        counts={statusCounts}
        onChange={(status) => onChange({ status })}
        archived={
          support.archivedSupported
            ? {
                on: filter.archived,
                count: facets?.archived ?? null,
                onChange: (archived) => onChange({ archived }),
              }
            : undefined
        }
        onClear={() => onChange({ status: DEFAULT_LIBRARY_STATUSES, archived: false })}
      />
      {support.createdBySupported && (
        <LibraryCreatorsMenu
          value={filter.createdBy ?? []}
          facets={facets}
          onChange={(picked) => onChange({ createdBy: picked.length > 0 ? picked : null })}
        />
      )}
    </FilterBar>
  )
}
