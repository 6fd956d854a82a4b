import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { onSignOut } from '../../core/sign-out.ts'

export interface UploadRequest {
  items: readonly LibraryItem[]
  /** Where the upload was started. */
  surface: 'tile' | 'selection' | 'video_view'
  /** The rows of the surrounding list, which may include text versions of the items. */
  listed?: readonly LibraryItem[]
  /** Called once the items are on the publish list of an ad set. */
  onAdded?: () => void
}

interface CampaignUpload {
  /** The items to turn into ads. Null closes the window. */
  request: UploadRequest | null
  /**
   * True while the window is hidden because a campaign is being created for the upload. It
   * reappears on whichever page is open then.
   */
  isAway: boolean
  open: (request: UploadRequest) => void
  close: () => void
}

const CLOSED = { request: null, isAway: false }

/** Sends Library creatives to an ad set, from any page. */
export const useCampaignUpload = create<CampaignUpload>()((set) => ({
  ...CLOSED,
  open: (request) => {
    if (!lockHolds('publish', 'library_upload')) set({ ...CLOSED, request })
  },
  close: () => set(CLOSED),
}))

onSignOut(() => useCampaignUpload.setState(CLOSED))
