import type { Product } from '@plivan/contract/records/product.ts'
import { Segmented } from '../../kit/fields/segmented.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { FilterSearch } from '../../kit/filters/filter-search.tsx'
import { LIBRARY_TABS } from '../feed/feed-filter.ts'
import { LibraryCreatedMenu } from '../filters/created-menu.tsx'
import { libraryTabOf } from '../filters/library-filter.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { PICKER_COPY as COPY } from './picker-copy.ts'
import { ALL_PRODUCTS, type PickerFilter } from './picker-matches.ts'

interface LibraryPickerFiltersProps {
  value: PickerFilter
  onChange: (value: PickerFilter) => void
  products: readonly Pick<Product, 'slug' | 'name'>[]
}

export const LibraryPickerFilters = ({ value, onChange, products }: LibraryPickerFiltersProps) => (
  <div className="flex flex-wrap items-center gap-2">
    <FilterSearch
      value={value.query}
      placeholder={COPY.search}
      onValueChange={(query) => onChange({ ...value, query })}
      className="w-72"
    />
    <Segmented
      size="sm"
      aria-label={LIBRARY_COPY.filters.type}
      value={value.type}
      onValueChange={(type) => onChange({ ...value, type: libraryTabOf(type) })}
      options={LIBRARY_TABS.map((tab) => ({ value: tab, label: LIBRARY_COPY.tabs[tab] }))}
    />
    <Select value={value.product} onValueChange={(product) => onChange({ ...value, product })}>
      <SelectTrigger size="sm" aria-label={COPY.product} className="w-44">
        <SelectValue />
      </SelectTrigger>
      <SelectContent>
        <SelectItem value={ALL_PRODUCTS}>{COPY.allProducts}</SelectItem>
        {products.map(({ slug, name }) => (
          <SelectItem key={slug} value={slug}>
            {name}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
    <LibraryCreatedMenu
      value={value}
      facets={null}
      onChange={(created) => onChange({ ...value, ...created })}
    />
  </div>
)
