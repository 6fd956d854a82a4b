import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

const COPY = LIBRARY_COPY.music

/** Shared by all switches of an item, which may be shown in several places. */
const switches = createOneAtATime()

export const musicSwitchIcon = (removed: boolean) => (removed ? 'volume-off' : 'volume')

/** Removes the music from a finished video or restores it. Null for an item without music. */
export function useMusicSwitch(item: LibraryItem, onChanged: (item: LibraryItem) => void) {
  const isRunning = switches.useIsRunning(item.id)
  const [busy, setBusy] = useState(false)
  if (item.media !== 'video' || !item.music || item.music === 'none') return null
  const removed = item.music === 'removed'

  async function change() {
    setBusy(true)
    try {
      const changed = await api.library.setMusic(item.id, removed)
      onChanged({ ...item, ...changed })
      toast.success((removed ? COPY.restored : COPY.removed)(changed.name))
    } catch (error) {
      showFailure(error, 'library_music_switch', COPY.failed)
    } finally {
      setBusy(false)
    }
  }

  return {
    removed,
    busy,
    /** True while another switch of the same item is changing the music. */
    locked: isRunning && !busy,
    label: removed ? (busy ? COPY.restoring : COPY.restore) : busy ? COPY.removing : COPY.remove,
    title: removed ? COPY.restoreTitle : COPY.removeTitle,
    toggle: () => switches.run(item.id, change),
  }
}
