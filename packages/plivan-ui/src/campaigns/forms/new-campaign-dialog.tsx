import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { useNewCampaign } from '../entry/new-campaign.ts'
import { FORMS_COPY } from './forms-copy.ts'
import { NewCampaignForm } from './new-campaign-form.tsx'

const COPY = FORMS_COPY.campaign

/** The only dialog for new campaigns. It can open over any page. */
export function NewCampaignDialog() {
  const { request, close } = useNewCampaign()

  function cancel() {
    close()
    request?.onCancel?.()
  }

  return (
    <TitledDialog open={request !== null} title={COPY.title} sub={COPY.sub} onClose={cancel}>
      {request && <NewCampaignForm request={request} onSent={close} onCancel={cancel} />}
    </TitledDialog>
  )
}
