import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useCallback, useState } from 'react'
import { useProducts } from '../../brands/entry/use-products.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { useLibraryPicker } from '../entry/use-library-picker.ts'
import { today } from '../feed/feed-filter.ts'
import { LibraryPickerFilters } from './library-picker-filters.tsx'
import { PICKER_COPY as COPY } from './picker-copy.ts'
import { PickerList } from './picker-list.tsx'
import { EVERYTHING, pickerMatches, pickerProducts } from './picker-matches.ts'

interface PickerBodyProps {
  onPick: (items: readonly LibraryItem[]) => Promise<boolean>
  isHere?: (item: LibraryItem) => boolean
  onClose: () => void
}

/** The content of the picker, which is reset each time the dialog opens. */
export function PickerBody({ onPick, isHere, onClose }: PickerBodyProps) {
  const reader = useLibraryPicker(true)
  const { products, find } = useProducts()
  const [narrow, setNarrow] = useState(EVERYTHING)
  const [picked, setPicked] = useState<readonly LibraryItem[]>([])
  const [adding, setAdding] = useState(false)
  const isShown = useMountedRef()

  const nameOf = (slug: string) => find(slug)?.name ?? ''
  const day = today()
  const fitting = reader.ready.filter((item) => pickerMatches(item, narrow, nameOf, day))
  const toggle = useCallback(
    (item: LibraryItem, ticked: boolean) =>
      setPicked((held) => [...held.filter(({ id }) => id !== item.id), ...(ticked ? [item] : [])]),
    [],
  )

  async function add() {
    setAdding(true)
    // The caller shows the error if the items cannot be added.
    const isDone = await onPick(picked).catch(() => false)
    setAdding(false)
    if (isDone && isShown.current) onClose()
  }

  return (
    <>
      <LibraryPickerFilters
        value={narrow}
        onChange={setNarrow}
        products={pickerProducts(reader.items, products, narrow.product)}
      />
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
