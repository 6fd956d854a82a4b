import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type MouseEvent, useCallback, useState } from 'react'
import { libraryIsAd } from '../items/item-kind.ts'
import { libraryTextPending } from '../items/text-version.ts'
import { libraryKeepPicked, libraryPickRange, NO_SELECTION, togglePick } from './pick-range.ts'

/** What the operator has picked. `rowsNow` returns the rows on the page, in their order. */
export function useSelection(items: readonly LibraryItem[], rowsNow: () => readonly LibraryItem[]) {
  const [selecting, setSelecting] = useState(false)
  const [selection, setSelection] = useState(NO_SELECTION)
  const [known, setKnown] = useState<ReadonlyMap<string, LibraryItem>>(new Map())
  const picked = libraryKeepPicked(known, selection.ids, items)
  if (picked !== known) setKnown(picked)

  const pick = useCallback(
    (item: LibraryItem, { shiftKey }: MouseEvent) => {
      const rows = rowsNow()
      const pickable = new Set(rows.filter(isPickable).map(({ id }) => id))
      const order = rows.map(({ id }) => id)
      setSelecting(true)
      setSelection((before) =>
        shiftKey
          ? libraryPickRange(before, order, item.id, (id) => pickable.has(id))
          : togglePick(before, item.id),
      )
    },
    [rowsNow],
  )

  const shown = new Set(items.map(({ id }) => id))
  return {
    selecting,
    anchor: selection.anchor,
    items: [...picked.values()],
    hidden: selection.ids.filter((id) => !shown.has(id)).length,
    isPicked: (id: string) => picked.has(id),
    begin: () => setSelecting(true),
    pick,
    clear: () => {
      setSelecting(false)
      setSelection(NO_SELECTION)
    },
  }
}

/** It has a finished file. */
export const isDownloadable = (item: LibraryItem) =>
  item.verdict !== 'rendering' && !libraryTextPending(item)

const isPickable = (item: LibraryItem) => isDownloadable(item) && libraryIsAd(item)
