import { LIBRARY_PRODUCT_NONE, type LibraryFacets } from '@plivan/contract/records/library-query.ts'
import { useState } from 'react'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { FilterMenu, MenuFoot } from '../../kit/filters/filter-menu.tsx'
import { DropdownMenuCheckboxItem, DropdownMenuSeparator } from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { libraryProductValue } from './filter-words.ts'
import { keepMenuOpen } from './keep-menu-open.ts'
import { productRows } from './product-rows.ts'
import { RowCount } from './row-count.tsx'

interface LibraryProductMenuProps {
  value: readonly string[]
  facets: LibraryFacets | null
  onChange: (product: string[]) => void
}

export function LibraryProductMenu({ value, facets, onChange }: LibraryProductMenuProps) {
  const [open, setOpen] = useState(false)
  const products = useProductsStore(({ real }) => real)
  const rows = productRows(products, facets, value)
  const nameOf = (slug: string) => rows.find((row) => row.slug === slug)?.name ?? slug
  const toggle = (slug: string) =>
    onChange(value.includes(slug) ? value.filter((one) => one !== slug) : [...value, slug])

  return (
    <FilterMenu
      kind="product"
      icon="package"
      name={COPY.filters.product}
      value={libraryProductValue(value, nameOf)}
      rawValue={value.join()}
      on={value.length > 0}
      open={open}
      onOpenChange={setOpen}
      wide
    >
      {rows.map(({ slug, name, imageUrl, count }) => (
        <DropdownMenuCheckboxItem
          key={slug}
          indicator="box"
          checked={value.includes(slug)}
          onSelect={keepMenuOpen}
          onCheckedChange={() => toggle(slug)}
        >
          <span className="grid size-5 shrink-0 place-items-center overflow-hidden rounded-xs bg-glass-2">
            {imageUrl ? (
              <CdnImg src={imageUrl} drawn={20} alt="" className="size-full object-cover" />
            ) : (
              <Icon name="package" size={12} />
            )}
          </span>
          <span className="truncate">{name}</span>
          <RowCount count={count} />
        </DropdownMenuCheckboxItem>
      ))}
      {rows.length > 0 && <DropdownMenuSeparator />}
      <DropdownMenuCheckboxItem
        indicator="box"
        checked={value.includes(LIBRARY_PRODUCT_NONE)}
        onSelect={keepMenuOpen}
        onCheckedChange={() => toggle(LIBRARY_PRODUCT_NONE)}
      >
        {COPY.noProduct}
      </DropdownMenuCheckboxItem>
      <MenuFoot
        clearDisabled={value.length === 0}
        onClear={() => onChange([])}
        onDone={() => setOpen(false)}
      />
    </FilterMenu>
  )
}
