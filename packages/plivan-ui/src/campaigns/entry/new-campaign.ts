import { create } from 'zustand'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'

/** Where the dialog was opened. */
type Opener = 'header' | 'route_new' | 'new_group' | 'library_upload'

export interface MadeCampaign {
  campaignId: string
  /** The first ad set, which Meta creates together with the campaign. */
  adsetId: string | null
}

export interface NewCampaignRequest {
  from: Opener
  /** Preselected in the dialog. */
  productId?: string
  groupId?: string
  /** Receives the pending answer immediately, because the dialog closes before it arrives. */
  onCreate?: (answer: Promise<ActionResult<MadeCampaign>>) => void
  /** Called when a campaign that had to wait for approval has been created. */
  onApproved?: (made: MadeCampaign) => void
  /** Called when the dialog is closed without creating a campaign. */
  onCancel?: () => void
}

interface NewCampaign {
  /** Null while the dialog is closed. */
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
