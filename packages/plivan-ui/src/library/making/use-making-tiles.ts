import type { LibraryFacets } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useMemo } from 'react'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { isoDate } from '../../lib/dates.ts'
import { waitsForYou } from '../../work/jobs/job-status.ts'
import type { WorkInMaking } from '../../work/jobs/work-in-making.ts'
import { parentOf } from '../../work/reading/parent-of.ts'
import { ticketNeedsYou } from '../../work/reading/ticket-reading.ts'
import type { MakingSet } from '../../work/results/making-sets.ts'
import { type LibraryFeedFilter, searchWords } from '../feed/feed-filter.ts'
import { productHolds } from '../items/item-product.ts'
import { ticketOf } from '../items/ticket-of.ts'
import { tileShape } from '../items/tile-shape.ts'
import { frameSetRatio } from './frame-set-tile.tsx'
import { generatingTiles } from './generating-tiles.ts'

export type MakingTile = { id: string; ratio: number } & (
  | { kind: 'set'; set: MakingSet }
  | { kind: 'work'; job: WorkInMaking; item: LibraryItem | null }
  | { kind: 'item'; item: LibraryItem }
)

interface MakingSource {
  items: readonly LibraryItem[]
  work: readonly WorkInMaking[]
  /** One card for each video whose key frames are waiting for approval. */
  frameCards: readonly MakingSet[]
  tickets: AccountData['tickets']
  filter: LibraryFeedFilter
}

/** The tiles before the finished items: everything that is waiting for the operator or being made. */
export function useMakingTiles({
  items,
  work,
  frameCards,
  tickets,
  filter,
}: MakingSource): MakingTile[] {
  const products = useProductsStore(({ real }) => real)
  return useMemo(() => {
    const holds = (job: WorkInMaking) =>
      workPassesFilter(job, filter) && productHolds(filter.product ?? [], job.productId, products)
    const chatIdOf = (ticketId: string) => {
      const ticket = tickets[ticketId]
      return (ticket && parentOf(ticket, tickets)?.id) ?? ticketId
    }
    const sets = frameCards.filter((set) => {
      const chatId = chatIdOf(set.id)
      const job = work.find(({ id }) => id === chatId)
      return job && holds({ ...job, status: 'awaiting_frames' })
    })
    /** Items refer to the job that made them, but work is listed by its chat. */
    const chatOf = (remoteId: string | null) => {
      const ticket = ticketOf(tickets, remoteId)
      return (ticket && parentOf(ticket, tickets)?.remoteId) ?? remoteId
    }
    const tiles = generatingTiles({
      jobs: work,
      rows: items.filter(({ verdict }) => verdict === 'rendering'),
      loaded: new Set(items.flatMap(({ ticketId }) => chatOf(ticketId) ?? [])),
      carded: new Set(frameCards.map(({ id }) => chatIdOf(id))),
      holds,
      chatOf,
    })
    return [
      ...sets.map((set): MakingTile => {
        const id = `set:${set.id}:${set.video?.id ?? ''}`
        return { kind: 'set', id, ratio: frameSetRatio(set), set }
      }),
      ...tiles.map((tile): MakingTile => {
        if (tile.kind === 'job') {
          const { key: id, job } = tile
          return { kind: 'work', id, ratio: job.ratio, job, item: null }
        }
        const { key: id, item, job } = tile
        const { ratio } = tileShape(item)
        // The chat may be waiting for the operator because of another job, while this item's job is
        // still running.
        const own = ticketOf(tickets, item.ticketId)
        const isAtWork = job && waitsForYou(job.status) && own && !ticketNeedsYou(own)
        return job && !isAtWork
          ? { kind: 'work', id, ratio, job, item }
          : { kind: 'item', id, ratio, item }
      }),
    ]
  }, [items, work, frameCards, tickets, filter, products])
}

/**
 * How many items each status would show: the server's counts plus the work that has no item yet.
 * Null without the server's counts.
 */
export function useStatusCounts(source: MakingSource, counted: LibraryFacets['status'] | null) {
  const { status: shown, ...filter } = source.filter
  const tiles = useMakingTiles({ ...source, filter })
  if (!counted) return null
  let [review, generating] = [0, 0]
  for (const tile of tiles) {
    // With "Ads only" off, the server counts key frames itself, as pictures.
    if (tile.kind === 'set' && (filter.adsOnly !== false || filter.type === 'video')) review += 1
    // Work that is waiting for a review has items, which the server has already counted.
    if (tile.kind !== 'work' || tile.item || tile.job.status === 'awaiting_review') continue
    if (statusOfWork(tile.job) === 'review') review += 1
    else generating += 1
  }
  const rendering = counted.generating ?? 0
  return {
    ...counted,
    review: (counted.review ?? 0) + review,
    // If these items are not listed, it is unknown which runs already have items, so adding both
    // numbers could count them twice.
    generating:
      !shown || shown.includes('generating')
        ? rendering + generating
        : Math.max(rendering, generating),
  }
}

/**
 * Work that has only asked a question or proposed a plan has nothing to review, so it counts as
 * generating.
 */
const statusOfWork = ({ status }: Pick<WorkInMaking, 'status'>) =>
  status === 'awaiting_frames' || status === 'awaiting_review' ? 'review' : 'generating'

/** Whether the filters will show the results of this work. */
function workPassesFilter(
  job: Pick<WorkInMaking, 'status' | 'kind' | 'startedAt' | 'title'>,
  { type, status, from, to, q, createdBy }: LibraryFeedFilter,
) {
  const day = from || to ? isoDate(new Date(job.startedAt)) : ''
  const words = searchWords(q?.toLowerCase() ?? '')
  return (
    (type === 'all' || type === job.kind) &&
    (!status || status.includes(statusOfWork(job))) &&
    (!from || day >= from) &&
    (!to || day <= to) &&
    words.every((word) => job.title.toLowerCase().includes(word)) &&
    // The board only lists the operator's own work.
    (!createdBy?.length || createdBy.includes('me'))
  )
}
