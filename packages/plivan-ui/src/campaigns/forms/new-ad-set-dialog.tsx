import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import type { CampaignsData, CampaignView } from '../state/campaigns-data.ts'
import { FORMS_COPY } from './forms-copy.ts'
import { NewAdSetForm } from './new-ad-set-form.tsx'

const COPY = FORMS_COPY.adSet

interface NewAdSetDialogProps {
  open: boolean
  campaign: CampaignView
  data: CampaignsData
  onClose: () => void
}

export function NewAdSetDialog({ open, campaign, data, onClose }: NewAdSetDialogProps) {
  const { holdsBudget } = campaign
  const sub = holdsBudget ? COPY.subNoBudget : COPY.sub
  return (
    <TitledDialog
      open={open}
      title={COPY.title}
      sub={sub(campaign.name)}
      onClose={onClose}
      // Prevents a click outside the dialog from discarding what was typed.
      onInteractOutside={(event) => event.preventDefault()}
    >
      {open && (
        <NewAdSetForm campaign={campaign} data={data} holdsBudget={holdsBudget} onClose={onClose} />
      )}
    </TitledDialog>
  )
}
