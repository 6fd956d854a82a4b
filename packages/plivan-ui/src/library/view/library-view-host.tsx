import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect } from 'react'
import { LibraryVideoView } from '../entry/library-video-view.tsx'
import { useLibraryView } from '../entry/library-view.ts'
import { useVariantRow } from '../entry/variant-row.ts'
import { useLibraryTextPoll } from '../feed/use-text-poll.ts'
import { isLibraryRowOf } from '../items/item-kind.ts'
import { useFollowRename } from '../rename/follow-rename.ts'

/** The item view that all pages share, except the Library page, which has its own for its list. */
export function LibraryViewHost() {
  const { item, inLibrary, wanted, open, replace, close } = useLibraryView()
  const { row } = useVariantRow(inLibrary ? null : wanted)
  useEffect(() => {
    if (row) replace(row)
  }, [row, replace])
  const rows = item && inLibrary ? [item] : []
  useFollowRename(rows, replace)

  /** Ignores a late answer about an item that is no longer shown. */
  function change(changed: LibraryItem) {
    const shown = useLibraryView.getState().item
    if (shown && isLibraryRowOf(shown, changed)) replace(changed)
  }
  // No list is mounted here that would poll for the item's rendered text.
  useLibraryTextPoll(rows, change)

  return (
    <LibraryVideoView
      item={item}
      stableKey={wanted ? `variant:${wanted.variantId}` : undefined}
      inLibrary={inLibrary}
      tag={inLibrary ? undefined : null}
      items={rows}
      onOpen={open}
      onChanged={change}
      onClose={close}
    />
  )
}
