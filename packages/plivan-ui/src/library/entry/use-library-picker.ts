import { LIBRARY_PAGE_MAX } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useState } from 'react'
import { createStore, useStore } from 'zustand'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { appendLibraryItems } from '../feed/merge-rows.ts'
import { libraryItemUnfinished, libraryKindOf } from '../items/item-kind.ts'

/** As many as the server gives, so that a search gets through a large Library soon. */
const PICKER_PAGE = LIBRARY_PAGE_MAX

interface PickerState {
  status: 'loading' | 'loading-more' | 'ready' | 'error'
  /** In the server's order, without key frames. */
  items: readonly LibraryItem[]
  error: string | null
  hasNextPage: boolean
  endCursor: string | null
}

const FRESH: PickerState = {
  status: 'loading',
  items: [],
  error: null,
  hasNextPage: false,
  endCursor: null,
}

/**
 * Reads the whole Library page by page while a picker is open: everybody's creatives and uploads,
 * whatever the Library's own page is narrowed to.
 */
export function useLibraryPicker(open: boolean) {
  const [reader] = useState(createReader)
  useEffect(() => (open ? reader.start() : undefined), [open, reader])
  const state = useStore(reader.store)
  return {
    ...state,
    /** Those that can be picked: the text of the others is still being drawn. */
    ready: state.items.filter((item) => !libraryItemUnfinished(item)),
    loadMore: reader.loadMore,
    retry: reader.retry,
  }
}

function createReader() {
  const store = createStore<PickerState>(() => FRESH)
  let life = new AbortController()

  async function read() {
    const { items, endCursor } = store.getState()
    life.abort()
    life = new AbortController()
    const { signal } = life
    store.setState({ status: items.length > 0 ? 'loading-more' : 'loading', error: null })
    try {
      const page = await api.library.list(
        { first: PICKER_PAGE, after: endCursor ?? undefined, adsOnly: false },
        signal,
      )
      if (signal.aborted) return
      const pickable = page.items.filter((item) => libraryKindOf(item) !== 'key_frames')
      store.setState({
        status: 'ready',
        items: appendLibraryItems(items, pickable),
        hasNextPage: page.hasNextPage,
        endCursor: page.endCursor,
      })
    } catch (error) {
      if (!signal.aborted) store.setState({ status: 'error', error: errorMessage(error) })
    }
  }

  return {
    store,

    /** Begins anew. Returns the operation that ends the reading. */
    start: () => {
      store.setState(FRESH)
      void read()
      return () => life.abort()
    },

    loadMore: () => {
      const { status, hasNextPage } = store.getState()
      if (status === 'ready' && hasNextPage) void read()
    },

    retry: () => {
      if (store.getState().status === 'error') void read()
    },
  }
}
