import type { LibraryItem, LibraryVersion } from '@plivan/contract/records/library.ts'
import { useRef, useState } from 'react'
import { api } from '../../../core/api/api.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { takesText } from '../../../kit/watch/key-targets.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { libraryItemAtVersion } from '../../entry/item-at-version.ts'
import {
  libraryVersionInUse,
  libraryVersionShown,
  libraryVersionsOf,
} from '../../items/item-versions.ts'
import { useSteadyFile } from '../steady-file.ts'
import { VIEW_COPY } from '../view-copy.ts'

const COPY = VIEW_COPY.versions

export type ItemVersions = ReturnType<typeof useItemVersions>

/** Which version of an item is on screen, and which one is current. */
export function useItemVersions(item: LibraryItem, onChanged: (item: LibraryItem) => void) {
  const [watched, setWatched] = useState<number | null>(null)
  const [using, setUsing] = useState<number | null>(null)
  /** The version whose row is focused after the next render. */
  const refocusRef = useRef<number | null>(null)
  const inUse = libraryVersionInUse(item)
  const shown = libraryVersionShown(item, watched)
  const watching = shown !== null && inUse !== null && shown.version !== inUse.version
  const { file, renew } = useSteadyFile(watching ? itemOfVersion(item, shown) : item)

  function watch(version: number) {
    if (version === shown?.version) return
    refocusRef.current = version
    setWatched(version === inUse?.version ? null : version)
  }

  async function use(version: number) {
    if (using !== null) return
    setUsing(version)
    try {
      const changed = await api.library.setVersion(item.id, version)
      const now = libraryVersionInUse(changed)?.version ?? version
      // If the operator is typing, for example a new name, the focus stays in that field.
      if (!takesText(document.activeElement)) refocusRef.current = now
      setWatched(null)
      onChanged(changed)
      toast.success(COPY.nowInUse(now))
    } catch (error) {
      showFailure(error, 'library_view_version_use', COPY.failed)
    }
    setUsing(null)
  }

  return {
    list: libraryVersionsOf(item),
    inUse,
    shown,
    watching,
    /** The item with the file of the version on screen. */
    playing: file,
    renew,
    using,
    refocusRef,
    watch,
    use: (version: number) => void use(version),
  }
}

const itemOfVersion = (item: LibraryItem, version: LibraryVersion): LibraryItem => ({
  ...libraryItemAtVersion(item, version),
  createdAt: version.createdAt,
  createdBy: version.createdBy,
})
