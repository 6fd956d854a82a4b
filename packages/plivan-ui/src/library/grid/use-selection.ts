import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type MouseEvent, useCallback, useState } from 'react'
import { libraryIsAd } from '../items/item-kind.ts'
import { libraryTextPending } from '../items/text-version.ts'
import {
  hiddenPicks,
  libraryKeepPicked,
  libraryPickRange,
  NO_SELECTION,
  togglePick,
} from './pick-range.ts'

interface ShownRows {
  items: readonly LibraryItem[]
  /** Whether there are older rows that are not loaded yet. */
  hasNextPage: boolean
  /** Returns the rows on the page at the time of a pick, in their order. */
  rowsNow: () => readonly LibraryItem[]
}

export function useSelection({ items, hasNextPage, rowsNow }: ShownRows) {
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

  return {
    selecting,
    anchor: selection.anchor,
    items: [...picked.values()],
    hidden: hiddenPicks(picked.values(), items, hasNextPage).length,
    isPicked: (id: string) => picked.has(id),
    begin: () => setSelecting(true),
    pick,
    clear: () => {
      setSelecting(false)
      setSelection(NO_SELECTION)
    },
  }
}

/** Whether the item has a finished file. */
export const isDownloadable = (item: LibraryItem) =>
  item.verdict !== 'rendering' && !libraryTextPending(item)

const isPickable = (item: LibraryItem) => isDownloadable(item) && libraryIsAd(item)
