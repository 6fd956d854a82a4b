import type { LibraryFacets } from '@plivan/contract/records/library-query.ts'
import { DateRange } from '../../kit/filters/date-range.tsx'
import { FilterButton } from '../../kit/filters/filter-button.tsx'
import { today } from '../feed/feed-filter.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { DATE_PRESETS, datePresetOf } from './date-presets.ts'
import { libraryCreatedValue } from './filter-words.ts'
import type { LibraryFilter } from './library-filter.ts'

type Created = Pick<LibraryFilter, 'created' | 'from' | 'to'>

interface LibraryCreatedMenuProps {
  value: Created
  facets: LibraryFacets | null
  onChange: (created: Created) => void
}

export function LibraryCreatedMenu({ value, facets, onChange }: LibraryCreatedMenuProps) {
  const { created, from, to } = value
  const day = today()
  const presets = DATE_PRESETS.filter((preset) => preset !== 'custom').map((preset) => {
    const count = facets?.created?.[preset]
    return { value: preset, label: COPY.datePresets[preset], ...(count !== undefined && { count }) }
  })
  // An older address may contain only one of the two days.
  const days = { from: from ?? to ?? day, to: to ?? day }
  return (
    <DateRange
      label={COPY.filters.created}
      presets={presets}
      value={created === 'custom' ? days : created}
      today={day}
      onChange={(next) =>
        onChange(
          typeof next === 'string'
            ? { created: datePresetOf(next), from: null, to: null }
            : { created: 'custom', ...next },
        )
      }
    >
      <FilterButton
        icon="calendar"
        name={COPY.filters.created}
        value={libraryCreatedValue(value)}
        on={created !== 'all'}
        data-filter="created"
        data-value={created}
      />
    </DateRange>
  )
}
