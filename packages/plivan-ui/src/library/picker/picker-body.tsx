import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useCallback, useState } from 'react'
import { useProducts } from '../../brands/entry/use-products.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { FilterSearch } from '../../kit/filters/filter-search.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { useLibraryPicker } from '../entry/use-library-picker.ts'
import { libraryItemUnfinished } from '../items/item-kind.ts'
import { PICKER_COPY as COPY } from './picker-copy.ts'
import { PickerList } from './picker-list.tsx'
import { ALL_PRODUCTS, pickerMatches, pickerProducts } from './picker-matches.ts'

interface PickerBodyProps {
  onPick: (items: readonly LibraryItem[]) => Promise<boolean>
  isHere?: (item: LibraryItem) => boolean
  onClose: () => void
}

/** Begins anew each time the dialog opens. */
export function PickerBody({ onPick, isHere, onClose }: PickerBodyProps) {
  const reader = useLibraryPicker(true)
  const { products, find } = useProducts()
  const [narrow, setNarrow] = useState({ product: ALL_PRODUCTS, query: '' })
  const [picked, setPicked] = useState<readonly LibraryItem[]>([])
  const [adding, setAdding] = useState(false)

  const nameOf = (slug: string) => find(slug)?.name ?? ''
  const fitting = reader.items.filter(
    (item) => !libraryItemUnfinished(item) && pickerMatches(item, narrow, nameOf),
  )
  const toggle = useCallback(
    (item: LibraryItem, ticked: boolean) =>
      setPicked((held) => [...held.filter(({ id }) => id !== item.id), ...(ticked ? [item] : [])]),
    [],
  )

  async function add() {
    setAdding(true)
    // Whoever asked for the items says why it did not work.
    const isDone = await onPick(picked).catch(() => false)
    setAdding(false)
    if (isDone) onClose()
  }

  return (
    <>
      <div className="flex items-center gap-2">
        <FilterSearch
          value={narrow.query}
          placeholder={COPY.search}
          onValueChange={(query) => setNarrow({ ...narrow, query })}
          className="w-80"
        />
        <Select
          value={narrow.product}
          onValueChange={(product) => setNarrow({ ...narrow, product })}
        >
          <SelectTrigger size="sm" aria-label={COPY.product} className="w-52">
            <SelectValue />
          </SelectTrigger>
          <SelectContent>
            <SelectItem value={ALL_PRODUCTS}>{COPY.allProducts}</SelectItem>
            {pickerProducts(reader.items, products, narrow.product).map(({ slug, name }) => (
              <SelectItem key={slug} value={slug}>
                {name}
              </SelectItem>
            ))}
          </SelectContent>
        </Select>
      </div>
      <PickerList
        reader={reader}
        fitting={fitting}
        picked={picked}
        isHere={isHere}
        onToggle={toggle}
      />
      <DialogFooter>
        <DialogClose asChild>
          <Button variant="ghost">{COPY.cancel}</Button>
        </DialogClose>
        {picked.length > 0 && (
          <span className="mr-2 text-13 text-ink-3 tabular-nums">{COPY.picked(picked.length)}</span>
        )}
        <Button
          variant="primary"
          disabled={picked.length === 0 || adding}
          onClick={() => void add()}
        >
          <LoadingButton isLoading={adding} loadingText={COPY.adding}>
            {COPY.add(picked.length)}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </>
  )
}
