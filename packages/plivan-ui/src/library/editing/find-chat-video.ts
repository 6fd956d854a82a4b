import { LIBRARY_PAGE_DEFAULT, LIBRARY_SEARCH_MAX } from '@plivan/contract/records/library-query.ts'
import { LIBRARY_REJECTED_VERDICTS, type LibraryItem } from '@plivan/contract/records/library.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { api } from '../../core/api/api.ts'

const REVIEW_TEXT_POLL_MS = 1000
const REVIEW_TEXT_WAIT_MS = 20_000

type ChatVideo = Pick<Variant, 'id' | 'name' | 'saved'>

const OUT: readonly string[] = ['rendering', ...LIBRARY_REJECTED_VERDICTS]

/** Returns the row of a chat's video, or null if it is not in the list. */
const reviewRowOf = (
  items: readonly LibraryItem[],
  { id, remoteId }: { id: string; remoteId: string | null },
) =>
  items.find(
    ({ media, assetKey, variantId, ticketId, verdict, textVersion }) =>
      media === 'video' &&
      assetKey === 'video' &&
      variantId === id &&
      // A copy of the video with text may have the same id.
      !textVersion &&
      // The chat may be unknown on either side.
      (ticketId === remoteId || ticketId === null || remoteId === null) &&
      !OUT.includes(verdict),
  ) ?? null

/** Looks for a chat's video, starting where it is most likely listed. */
export async function lookForChatVideo(video: ChatVideo, remoteId: string | null) {
  const page = { type: 'video', first: LIBRARY_PAGE_DEFAULT } as const
  const wanted = { id: video.id, remoteId }
  if (remoteId !== null) {
    const own = await api.library.list({ ...page, ticket: remoteId })
    const row = reviewRowOf(own.items, wanted)
    if (row) return { row, supported: own.textVersionSupported === true }
  }
  const newest = await api.library.list(page)
  const supported = newest.textVersionSupported === true
  const row = reviewRowOf(newest.items, wanted)
  const name = Array.from((video.saved?.name ?? video.name).trim())
    .slice(0, LIBRARY_SEARCH_MAX)
    .join('')
  if (row || !newest.hasNextPage || !name) return { row, supported }
  const named = await api.library.list({ ...page, q: name })
  return { row: reviewRowOf(named.items, wanted), supported }
}

interface Waiting {
  pollMs?: number
  waitMs?: number
  isStopped: () => boolean
}

/** Polls until the row is listed, the time is up or the caller has stopped waiting. */
export async function waitForReviewRow(
  look: () => Promise<LibraryItem | null>,
  { pollMs = REVIEW_TEXT_POLL_MS, waitMs = REVIEW_TEXT_WAIT_MS, isStopped }: Waiting,
) {
  const deadline = Date.now() + waitMs
  while (!isStopped()) {
    const row = await look().catch(() => null)
    if (isStopped()) return null
    const left = deadline - Date.now()
    if (row || left <= 0) return row
    await new Promise((settle) => {
      setTimeout(settle, Math.min(pollMs, left))
    })
  }
  return null
}
