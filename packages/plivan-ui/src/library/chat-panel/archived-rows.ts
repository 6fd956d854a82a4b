import type { LibraryItem } from '@plivan/contract/records/library.ts'

/**
 * The Library cannot list only archived chats. Their rows are those in the list of the whole
 * Library that are missing from the list without archived chats, as far as the latter has been
 * loaded.
 */
export function archivedRows(
  all: readonly LibraryItem[],
  live: readonly LibraryItem[],
  liveHasMore: boolean,
) {
  const liveIds = new Set(live.map(({ id }) => id))
  const judged = liveHasMore ? all.slice(0, judgedUntil(all, live.at(-1)?.id)) : all
  return {
    rows: judged.filter(({ id }) => !liveIds.has(id)),
    /** True while more live rows have to be loaded before the remaining rows can be judged. */
    behind: judged.length < all.length,
  }
}

function judgedUntil(all: readonly LibraryItem[], lastLiveId: string | undefined) {
  if (lastLiveId === undefined) return 0
  const place = all.findIndex(({ id }) => id === lastLiveId)
  // The live list has been loaded further than the other one.
  return place < 0 ? all.length : place + 1
}
