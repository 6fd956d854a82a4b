import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { subscribeLibraryAssetChanges } from '../../core/transport/server-news.ts'
import { ASSISTANT_RENDERS_PAGE, ASSISTANT_RENDERS_STALE_MS } from '../assistant-constants.ts'

interface AssistantRenders extends ReadState {
  /** Finished videos and pictures, newest first. */
  items: readonly LibraryItem[]
  loadedAt: number
}

export const useAssistantRenders = create<AssistantRenders>(() => ({
  ...UNREAD,
  items: [],
  loadedAt: 0,
}))

const { load, refresh } = createStoreRead(useAssistantRenders, async () => {
  const { items } = await api.library.list({ first: ASSISTANT_RENDERS_PAGE, hideArchived: true })
  return { items: items.filter(isFinished), loadedAt: Date.now() }
})

// Another render may have been finished, which is then the newest one.
subscribeLibraryAssetChanges(() => useAssistantRenders.setState({ loadedAt: 0 }))

const isFinished = ({ verdict, textVersion, kind }: LibraryItem) =>
  kind !== 'key_frames' &&
  verdict !== 'rendering' &&
  (!textVersion || textVersion.status === 'ready')

/** Reads a render that is not among the newest ones. */
export async function readAssistantRender(id: string) {
  if (useAssistantRenders.getState().items.some((item) => item.id === id)) return
  const item = await api.library.asset(id)
  if (isFinished(item)) useAssistantRenders.setState(({ items }) => ({ items: [...items, item] }))
}

/** Loads the newest renders, unless they were loaded recently. */
export async function loadAssistantRenders() {
  const { loadedAt } = useAssistantRenders.getState()
  await (Date.now() - loadedAt >= ASSISTANT_RENDERS_STALE_MS ? refresh() : load())
  return useAssistantRenders.getState()
}
