import { create } from 'zustand'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'

/** Where the dialog was opened. */
type Opener = 'header' | 'route_new' | 'new_group' | 'library_upload'

export interface MadeCampaign {
  campaignId: string
  /** The first ad set, which Meta makes together with the campaign. */
  adsetId: string | null
}

export interface NewCampaignRequest {
  from: Opener
  /** Chosen at first. */
  productId?: string
  groupId?: string
  /** The dialog closes before the answer comes, so the caller gets it as soon as it is asked for. */
  onCreate?: (answer: Promise<ActionResult<MadeCampaign>>) => void
  /** It was made after all, once somebody had approved it. */
  onApproved?: (made: MadeCampaign) => void
  /** The dialog was closed, and nothing is made. */
  onCancel?: () => void
}

interface NewCampaign {
  /** What the dialog over all pages was opened for; null closes it. */
  request: NewCampaignRequest | null
  open: (request: NewCampaignRequest) => void
  close: () => void
}

/** Opens the new campaign dialog from any page. */
export const useNewCampaign = create<NewCampaign>()((set) => ({
  request: null,
  open: (request) => set({ request }),
  close: () => set({ request: null }),
}))

onSignOut(() => useNewCampaign.setState({ request: null }))
