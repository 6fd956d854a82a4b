import type { LibraryItem } from '@plivan/contract/records/library.ts'

/**
 * The Library cannot list archived chats alone. Their rows are those that are in the whole Library
 * but not in the list without archived chats, as far down as that list has been read.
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
    /** True while further rows cannot be judged until more live ones have been read. */
    behind: judged.length < all.length,
  }
}

function judgedUntil(all: readonly LibraryItem[], lastLiveId: string | undefined) {
  if (lastLiveId === undefined) return 0
  const place = all.findIndex(({ id }) => id === lastLiveId)
  // The live list has been read further than the other one.
  return place < 0 ? all.length : place + 1
}
