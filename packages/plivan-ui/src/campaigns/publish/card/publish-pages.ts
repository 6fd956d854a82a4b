import type { MetaPages } from '@plivan/contract/records/meta-account.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../../core/reads/store-read.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'

const COPY = PUBLISH_COPY.page

interface PagesState extends ReadState {
  read: MetaPages | null
}

/** The Facebook pages that can publish the shop's ads. */
const usePagesStore = create<PagesState>(() => ({ ...UNREAD, read: null }))

const { refresh } = createStoreRead(usePagesStore, async (signal) => ({
  read: await api.meta.pages(signal),
}))

export function usePublishPages() {
  useEffect(() => void refresh(), [])
  return usePagesStore()
}

export type PagesRead = ReturnType<typeof usePublishPages>

/** Returns the name of the page that publishes an ad: the account's default page if no id is given. */
export function pageNameOf({ read, status }: PagesRead, pageId = '') {
  if (!read && status !== 'error') return COPY.loading
  const id = pageId || read?.defaultPageId
  const name = read?.pages.find((page) => page.id === id)?.name
  return name ?? (pageId ? COPY.unknown(pageId) : COPY.usual)
}
