import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { LIBRARY_FIRST_NEW_MS, LIBRARY_SEEN_MAX } from '../library-constants.ts'

/** The items that a member has seen. All times are whole seconds since 1970. */
export interface LibrarySeen {
  /** Everything made before this time counts as seen. */
  since: number
  /** The creation time of the newest version that was seen, by the item's key. */
  seen: Readonly<Record<string, number>>
}

/** An item's key, and the creation time of the version that was seen. */
export type SeenMark = readonly [key: string, madeAt: number]

const Second = z.int().nonnegative()
const RecordSchema = z.object({ since: Second, seen: z.record(z.string(), z.unknown()).catch({}) })

export function parseLibrarySeen(value: Json): LibrarySeen | null {
  const { data } = RecordSchema.safeParse(value)
  if (!data) return null
  const marks = Object.entries(data.seen).flatMap(([key, at]) => {
    const second = Second.safeParse(at)
    return second.success ? [[key, second.data] as const] : []
  })
  return { since: data.since, seen: Object.fromEntries(marks) }
}

export const firstLibrarySeen = (now: number): LibrarySeen => ({
  since: Math.floor((now - LIBRARY_FIRST_NEW_MS) / 1000),
  seen: {},
})

export const librarySeenHolds = ({ since, seen }: LibrarySeen, key: string, madeAt: number) =>
  madeAt < since || (seen[key] ?? -1) >= madeAt

/**
 * Adds marks. Beyond the limit, the oldest marks are dropped and `since` is moved forward to cover
 * them.
 */
export function withLibrarySeen(record: LibrarySeen, marks: Iterable<SeenMark>): LibrarySeen {
  const all = new Map(Object.entries(record.seen))
  for (const [key, madeAt] of marks) {
    if (madeAt > (all.get(key) ?? -1)) all.set(key, madeAt)
  }
  const kept = [...all].filter(([, at]) => at >= record.since)
  const cut = kept.map(([, at]) => at).sort((a, b) => b - a)[LIBRARY_SEEN_MAX]
  if (cut === undefined) return { since: record.since, seen: Object.fromEntries(kept) }
  const since = Math.max(record.since, cut + 1)
  return { since, seen: Object.fromEntries(kept.filter(([, at]) => at >= since)) }
}

/** The creation time of the item's newest file; null if it has no valid date. */
export function libraryItemMadeAt({ createdAt, textVersion, versions }: LibraryItem) {
  const times = [createdAt, textVersion?.renderedAt, ...versions.map((one) => one.createdAt)]
    .map((time) => Date.parse(time ?? ''))
    .filter((time) => !Number.isNaN(time))
  return times.length > 0 ? Math.floor(Math.max(...times) / 1000) : null
}
