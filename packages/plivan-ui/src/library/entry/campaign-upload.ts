import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'

export interface UploadRequest {
  items: readonly LibraryItem[]
  /** Where it was asked for. */
  surface: 'tile' | 'selection' | 'video_view'
  /** Text versions that were made from the only item. */
  versions?: readonly LibraryItem[]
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
  open: (request) => set({ request }),
  close: () => set({ request: null }),
}))

onSignOut(() => useCampaignUpload.setState({ request: null }))
