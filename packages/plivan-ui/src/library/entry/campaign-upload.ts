import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { onSignOut } from '../../core/sign-out.ts'

export interface UploadRequest {
  items: readonly LibraryItem[]
  /** Where it was asked for. */
  surface: 'tile' | 'selection' | 'video_view'
  /** The rows around the items, which may hold their text versions. */
  listed?: readonly LibraryItem[]
  /** The items are on the publish list of an ad set. */
  onAdded?: () => void
}

interface CampaignUpload {
  /** What is to become ads; null closes the window. */
  request: UploadRequest | null
  open: (request: UploadRequest) => void
  close: () => void
}

/** Sends creatives of the Library to an ad set, from any page. */
export const useCampaignUpload = create<CampaignUpload>()((set) => ({
  request: null,
  open: (request) => {
    if (!lockHolds('publish', 'library_upload')) set({ request })
  },
  close: () => set({ request: null }),
}))

onSignOut(() => useCampaignUpload.setState({ request: null }))
