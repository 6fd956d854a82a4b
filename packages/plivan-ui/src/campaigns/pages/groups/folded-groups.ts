import { useState } from 'react'
import { z } from 'zod'
import { createUserStorage } from '../../../core/storage/user-storage.ts'
import type { GroupRow } from '../../rows/campaign-rows.ts'

const storage = createUserStorage('campaign-groups-open', z.record(z.string(), z.boolean()))

/** Remembers which groups are open. By default, groups with a running campaign are open. */
export function useFoldedGroups() {
  const [left, setLeft] = useState(() => storage.read() ?? {})
  const isOpen = ({ id, statuses }: GroupRow) =>
    left[id] ?? statuses.some(({ status }) => status !== 'paused')

  return {
    isOpen,
    toggle(row: GroupRow) {
      const next = { ...left, [row.id]: !isOpen(row) }
      storage.write(next)
      setLeft(next)
    },
  }
}
