import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../kit/dialog.tsx'
import { useNewCampaign } from '../entry/new-campaign.ts'
import { FORMS_COPY } from './forms-copy.ts'
import { NewCampaignForm } from './new-campaign-form.tsx'

const COPY = FORMS_COPY.campaign

/** The one dialog in which campaigns are made, over whatever page asked for it. */
export function NewCampaignDialog() {
  const { request, close } = useNewCampaign()

  function cancel() {
    close()
    request?.onCancel?.()
  }

  return (
    <Dialog open={request !== null} onOpenChange={(open) => !open && cancel()}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle>{COPY.title}</DialogTitle>
          <DialogDescription>{COPY.sub}</DialogDescription>
        </DialogHeader>
        {request && <NewCampaignForm request={request} onSent={close} onCancel={cancel} />}
      </DialogContent>
    </Dialog>
  )
}
