import { useState } from 'react'
import { useNavigate } from 'react-router'
import { resultOf } from '../../core/actions/action-result.ts'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { AlertDialogAction } from '../../kit/layers/alert-dialog.tsx'
import { QuestionDialog } from '../../kit/layers/question-dialog.tsx'
import { showResult } from '../../work/answers/show-result.ts'
import { notify } from '../parts/notify.tsx'
import { META_COPY } from './meta-copy.ts'
import { disconnectMeta } from './meta-link-store.ts'

const COPY = META_COPY.manage

/** Ends the link with Meta, after asking. */
export function DisconnectMeta() {
  const navigate = useNavigate()
  const [asking, setAsking] = useState(false)
  const [busy, setBusy] = useState(false)

  async function disconnect() {
    setBusy(true)
    const result = await resultOf(disconnectMeta())
    setBusy(false)
    setAsking(false)
    const code = result.ok || !('error' in result) ? undefined : errorCodeOf(result.error)
    track('connection_disconnect_submitted', { provider: 'meta', ok: result.ok, error_code: code })
    if (result.ok) {
      notify(COPY.disconnected)
      void navigate(ROUTES.settingsConnections, { replace: true })
    } else showResult(result, 'meta_disconnect')
  }

  return (
    <>
      <Button variant="ghost" onClick={() => setAsking(true)} className="-mr-4 text-red-text">
        {COPY.disconnect}
      </Button>
      <DisconnectDialog
        open={asking}
        busy={busy}
        onOpenChange={setAsking}
        onConfirm={() => void disconnect()}
      />
    </>
  )
}

interface DisconnectDialogProps {
  open: boolean
  busy: boolean
  onOpenChange: (open: boolean) => void
  onConfirm: () => void
}

const DisconnectDialog = ({ open, busy, onOpenChange, onConfirm }: DisconnectDialogProps) => (
  <QuestionDialog
    open={open}
    title={COPY.confirm.title}
    sub={COPY.confirm.body}
    cancel={COPY.confirm.cancel}
    onCancel={() => onOpenChange(false)}
    action={
      <AlertDialogAction
        variant="danger-solid"
        disabled={busy}
        onClick={(event) => {
          // It closes once Meta is disconnected.
          event.preventDefault()
          onConfirm()
        }}
      >
        {COPY.confirm.confirm}
      </AlertDialogAction>
    }
  />
)
