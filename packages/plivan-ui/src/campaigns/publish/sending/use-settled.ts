import { useEffect } from 'react'
import { reloadTrees, useTree } from '../../entry/meta-tree.ts'
import type { PublishBatch } from '../../state/publish-batches.ts'
import { readBatches } from './batches.ts'
import { usePublishing } from './publish-rows.ts'
import { settleUnsure } from './record-made.ts'

/** How often to look for the end of work that another window does, or that died with its window. */
const LOOK_EVERY_MS = 15_000

/** Finds out what became of ads whose publishing ended without an answer. */
export function useSettled(adSetId: string, batches: readonly PublishBatch[]) {
  const { tree } = useTree()
  const { left } = usePublishing()
  const atWork = left.get(adSetId)
  const isOpen = batches.some(({ ads }) =>
    ads.some(({ id, status }) => status === 'publishing' && !atWork?.includes(id)),
  )

  useEffect(() => {
    if (tree) void settleUnsure(adSetId, tree, atWork ?? [])
  }, [adSetId, tree, batches, atWork])

  useEffect(() => {
    if (!isOpen) return undefined
    const look = setInterval(() => {
      void readBatches(adSetId)
      void reloadTrees()
    }, LOOK_EVERY_MS)
    return () => clearInterval(look)
  }, [adSetId, isOpen])
}
