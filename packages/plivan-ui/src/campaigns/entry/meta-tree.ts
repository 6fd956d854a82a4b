import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { MINUTE } from '../../lib/times.ts'

/** Every page but the table of ads shows these days. */
export const TREE_RANGE = 'last_30d_and_today'

/** Purchases count for the ad that was clicked up to seven days before. */
const ATTRIBUTION = 'click_7d'

/** Coming back to a page reads older figures again. */
const TREE_STALE_MS = MINUTE

export interface TreeState extends ReadState {
  /** The last one that was read; it stays while a newer one is read and when that fails. */
  tree: MetaTree | null
  loadedAt: number | null
  /** Meta no longer accepts the shop's access. */
  refused: boolean
}

const trees = new Map<string, ReturnType<typeof createTree>>()

/** The ad account with its figures over a range of days, shared by all pages. */
export function treeOver(range = TREE_RANGE) {
  const tree = trees.get(range) ?? createTree(range)
  trees.set(range, tree)
  return tree
}

function createTree(range: string) {
  const useStore = create<TreeState>(() => ({
    ...UNREAD,
    tree: null,
    loadedAt: null,
    refused: false,
  }))
  const { load, refresh, change, reset } = createStoreRead(useStore, async (signal) => {
    try {
      const tree = await api.meta.campaigns({ range, attribution: ATTRIBUTION }, signal)
      return { tree, loadedAt: Date.now(), refused: false }
    } catch (error) {
      if (errorCodeOf(error) !== 'META_TOKEN_REJECTED') throw error
      return { refused: true }
    }
  })

  return {
    useStore,
    /** Reads the account unless it was read before. */
    load,
    reset,
    /** Settles after a read that began now, such as one after a change at Meta. */
    reload() {
      // Starts a running request again, which may hang or have begun before the change.
      change(() => ({}))
      return refresh()
    },
    refreshIfStale() {
      const { status, error, loadedAt, refused } = useStore.getState()
      const isFresh = loadedAt !== null && Date.now() - loadedAt < TREE_STALE_MS
      if (status !== 'ready' || error || refused || !isFresh) void refresh()
    },
  }
}

/** Reads every range again when it is next shown. For another ad account, or none. */
export function forgetTrees() {
  for (const tree of trees.values()) tree.reset()
}

/** After a change at Meta. Settles when all that was read before has been read again. */
export async function reloadTrees() {
  const read = [...trees.values()].filter(({ useStore }) => useStore.getState().status !== 'idle')
  await Promise.all(read.map((tree) => tree.reload()))
}

/** The tree as a page shows it: read when it opens, and again when the window comes back. */
export function useTree(range = TREE_RANGE) {
  const tree = treeOver(range)
  useEffect(() => {
    const read = () => tree.refreshIfStale()
    read()
    addEventListener('focus', read)
    return () => removeEventListener('focus', read)
  }, [tree])
  return tree.useStore()
}
