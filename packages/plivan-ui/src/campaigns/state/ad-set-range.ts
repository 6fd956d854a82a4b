import { create } from 'zustand'
import { heldTree, TREE_RANGE } from '../entry/meta-tree.ts'

/** The days that the table of ads covers. */
export const useAdSetRange = create<{ range: string }>(() => ({ range: TREE_RANGE }))

/** The account with the figures of these days. */
export const shownTree = () => heldTree(useAdSetRange.getState().range)

/** An ad that has not run for a month may be listed only in that table. */
export const listedAd = (adId: string) =>
  [heldTree(), shownTree()].flatMap((tree) => tree?.ads ?? []).find(({ id }) => id === adId)
