import { create } from 'zustand'
import { heldTree, TREE_RANGE } from '../entry/meta-tree.ts'

/** The date range of the table of ads. */
export const useAdSetRange = create<{ range: string }>(() => ({ range: TREE_RANGE }))

/** Returns the account with the figures for this range. */
export const shownTree = () => heldTree(useAdSetRange.getState().range)

/**
 * Finds an ad in the account. One that has not run for a month may be listed only in the range of
 * the table.
 */
export const listedAd = (adId: string) =>
  [heldTree(), shownTree()].flatMap((tree) => tree?.ads ?? []).find(({ id }) => id === adId)
