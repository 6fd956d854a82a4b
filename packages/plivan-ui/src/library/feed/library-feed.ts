import type { LibraryItem, LibraryPage } from '@plivan/contract/records/library.ts'
import { createStore } from 'zustand'
import { failureOf } from '../../core/errors/api-error.ts'
import { createRefresh } from '../../core/reads/refresh.ts'
import { noteTextSupport } from '../editing/text-offer.ts'
import { isLibraryRowOf } from '../items/item-kind.ts'
import { type LibraryFeedFilter, showsNothing } from './feed-filter.ts'
import {
  begun,
  type FeedSupport,
  FULL_SUPPORT,
  type LibraryFeedState,
  type ReadMode,
  UNREAD_FEED,
} from './feed-state.ts'
import { newerFirst } from './library-order.ts'
import {
  createPager,
  fetchLibraryPage,
  type FetchPage,
  pagerHasMore,
  pagerNewest,
  pagerNext,
  pagerTotal,
} from './library-pager.ts'
import {
  appendLibraryItems,
  keepTileSize,
  mergeLibraryRefresh,
  placeLibraryTextVersion,
  placeSavedItem,
  withoutGone,
} from './merge-rows.ts'

/** A read in progress. */
interface Run {
  mode: ReadMode
  /** A background read: neither its start nor its failure is shown. */
  quiet: boolean
  /** Rows that changed locally during the read. The server's answer may be older than the change. */
  changed: Set<string>
  /** Rows that were replaced during the read by a row with another id. */
  gone: Set<string>
}

export type LibraryFeed = ReturnType<typeof createLibraryFeed>

/** The list of items that one filter shows, read page by page. Only one read runs at a time. */
export function createLibraryFeed(
  filter: LibraryFeedFilter,
  support: FeedSupport = FULL_SUPPORT,
  fetchPage = fetchLibraryPage,
) {
  const store = createStore<LibraryFeedState>(() => ({ ...UNREAD_FEED, ...support }))
  let life = new AbortController()
  let pager = createPager(filter.type)
  let running: Run | null = null
  let queuedRefresh: { quiet: boolean } | null = null
  let queuedMore = false
  /**
   * Repeats a quiet refresh that failed, because the operator does not see the failure and cannot
   * retry.
   */
  const again = createRefresh(async () => refresh({ quiet: true }))

  const hasMore = () => pagerHasMore(pager)

  async function run(mode: ReadMode, quiet = false) {
    if (running) return
    const own: Run = { mode, quiet, changed: new Set(), gone: new Set() }
    const { signal } = life
    running = own
    if (!quiet) store.setState(begun(mode))
    let succeeded = true
    try {
      const rows = await read(mode, own, signal)
      if (signal.aborted) return
      store.setState({
        items: rows,
        status: 'ready',
        error: null,
        total: pagerTotal(pager),
        refreshing: false,
        failed: null,
      })
      again.landed()
    } catch (error) {
      if (signal.aborted) return
      succeeded = false
      if (own.quiet) again.missed(error)
      else {
        store.setState({
          status: 'error',
          ...failureOf(error),
          refreshing: false,
          failed: mode,
        })
      }
    }
    running = null
    goOn(mode, succeeded || own.quiet)
  }

  /** Reads the next page or the newest rows, and returns all rows that the list should show. */
  async function read(mode: ReadMode, own: Run, signal: AbortSignal) {
    const fetch: FetchPage = async (type, after) => {
      const page = await fetchPage(filter, { type, after }, signal)
      // With an empty status list no request was sent, so the page says nothing about the server's
      // features.
      if (!signal.aborted && !showsNothing(filter)) noteSupport(page)
      return page
    }
    if (mode === 'refresh') {
      const isShown = (id: string) => store.getState().items.some((row) => row.id === id)
      const newest = await pagerNewest(pager, fetch, isShown)
      if (signal.aborted) return []
      if (newest) {
        pager = newest.pager
        const { items } = store.getState()
        const isChanged = ({ id }: LibraryItem) => own.changed.has(id)
        const listed = [...newest.items, ...items.filter(isChanged)]
        // Local changes are newer than the server's answer.
        const rows = newest.items.filter(
          (row) => !own.gone.has(row.id) && !(isChanged(row) && isShown(row.id)),
        )
        return mergeLibraryRefresh(withoutGone(items, listed, newest.reach), rows)
      }
      // There are too many new rows to merge, so the list is read again from the start.
    }
    const isNext = mode === 'more'
    const next = await pagerNext(isNext ? pager : createPager(filter.type), fetch)
    if (signal.aborted) return []
    pager = next.pager
    const { items, pages } = store.getState()
    store.setState({ hasNextPage: hasMore(), pages: isNext ? pages + 1 : 1 })
    const rows = next.items.filter(({ id }) => !own.gone.has(id))
    return isNext
      ? appendLibraryItems(items, rows).toSorted(newerFirst)
      : appendLibraryItems([], rows)
  }

  function noteSupport(page: LibraryPage) {
    const { createdByMeSupported, createdBySupported, archivedSupported } = store.getState()
    noteTextSupport(page.textVersionSupported ?? false)
    store.setState({
      textVersionSupported: page.textVersionSupported ?? false,
      createdByMeSupported: createdByMeSupported && page.createdByMeSupported !== false,
      createdBySupported: createdBySupported && page.createdBySupported !== false,
      archivedSupported: archivedSupported && page.archivedSupported !== false,
    })
  }

  /** Starts the read that was requested while the last one was running. */
  function goOn(mode: ReadMode, succeeded: boolean) {
    if (queuedRefresh) {
      const { quiet } = queuedRefresh
      queuedRefresh = null
      const isEmpty = store.getState().items.length === 0
      void run(mode === 'initial' && isEmpty ? 'initial' : 'refresh', quiet)
    } else if (queuedMore) {
      queuedMore = false
      if (succeeded && hasMore()) void run('more')
    }
  }

  const isEmpty = () => store.getState().items.length === 0

  /** Starts reading. Returns a function that stops it. */
  function start() {
    life = new AbortController()
    void run('initial')
    return stop
  }

  function stop() {
    life.abort()
    again.stop()
    running = null
    queuedRefresh = null
    queuedMore = false
  }

  /** Cancels a first page that takes too long, and requests it again. */
  function restart() {
    stop()
    start()
  }

  function loadMore() {
    if (!store.getState().hasNextPage || !hasMore()) return
    if (!running) void run('more')
    else if (running.mode === 'refresh') queuedMore = true
  }

  /** A quiet refresh shows neither its progress nor a failure. */
  function refresh({ quiet = false } = {}) {
    if (!running) {
      void run(isEmpty() ? 'initial' : 'refresh', quiet)
    } else if (quiet) {
      queuedRefresh ??= { quiet }
    } else {
      queuedRefresh = { quiet }
      store.setState({ refreshing: true })
    }
  }

  function retry() {
    const { failed } = store.getState()
    if (!running) {
      void run(isEmpty() ? 'initial' : failed === 'more' ? 'more' : 'refresh')
    } else if (running.mode === 'refresh' && failed === 'more') {
      queuedMore = true
    } else if (running.quiet) {
      running.quiet = false
      store.setState(begun(running.mode))
    }
  }

  /** Updates a row that was changed elsewhere, for example renamed. */
  function replace(item: LibraryItem) {
    running?.changed.add(item.id)
    const { items } = store.getState()
    const hasId = items.some(({ id }) => id === item.id)
    const isMeant = (row: LibraryItem) => (hasId ? row.id === item.id : isLibraryRowOf(row, item))
    const replaced = items.filter(isMeant)
    if (replaced.length === 0) return
    for (const { id } of replaced) if (id !== item.id) running?.gone.add(id)
    store.setState({ items: items.map((row) => (isMeant(row) ? keepTileSize(row, item) : row)) })
  }

  function place(put: typeof placeSavedItem, item: LibraryItem) {
    running?.changed.add(item.id)
    store.setState(({ items, total }) => {
      const rows = put(items, item)
      return { items: rows, total: total === null ? null : total + rows.length - items.length }
    })
  }

  return {
    store,
    rows: () => store.getState().items,
    start,
    restart,
    loadMore,
    refresh,
    retry,
    replace,
    placeTextVersion: (item: LibraryItem) => place(placeLibraryTextVersion, item),
    placeSaved: (item: LibraryItem) => place(placeSavedItem, item),
  }
}
