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
  /** Preselected in the dialog. */
  productId?: string
  groupId?: string
  /** Gets the pending answer at once, because the dialog closes before it arrives. */
  onCreate?: (answer: Promise<ActionResult<MadeCampaign>>) => void
  /** Called when the campaign had to wait for an approval and was made after it. */
  onApproved?: (made: MadeCampaign) => void
  /** Called when the dialog is closed without making a campaign. */
  onCancel?: () => void
}

interface NewCampaign {
  /** What the dialog was opened for; null while it is closed. */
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
