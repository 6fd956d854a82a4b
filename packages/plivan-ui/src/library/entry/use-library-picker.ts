import { LIBRARY_PAGE_MAX } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useState } from 'react'
import { createStore, useStore } from 'zustand'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { appendLibraryItems } from '../feed/merge-rows.ts'
import { isDownloadable } from '../grid/use-selection.ts'
import { libraryKindOf } from '../items/item-kind.ts'

/** The largest page that the server returns, so that a search gets through a large Library quickly. */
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
 * Reads the whole Library page by page while a picker is open: the creatives and uploads of all
 * members, regardless of the filters on the Library page.
 */
export function useLibraryPicker(open: boolean) {
  const [reader] = useState(createReader)
  useEffect(() => (open ? reader.start() : undefined), [open, reader])
  const state = useStore(reader.store)
  return {
    ...state,
    /** Only finished items can be picked. */
    ready: state.items.filter(isDownloadable),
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

    /** Starts again from the first page. Returns a function that stops reading. */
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
