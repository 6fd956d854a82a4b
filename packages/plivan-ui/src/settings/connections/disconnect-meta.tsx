import { useState } from 'react'
import { useNavigate } from 'react-router'
import { resultOf } from '../../core/actions/action-result.ts'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { ROUTES } from '../../core/routes.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { AlertDialogAction } from '../../kit/layers/alert-dialog.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { QuestionDialog } from '../../kit/layers/question-dialog.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showResult } from '../../work/answers/show-result.ts'
import { META_COPY } from './meta-copy.ts'
import { forgetMetaLink } from './meta-link-store.ts'

const COPY = META_COPY.manage

/** Disconnects Meta after a confirmation. */
export function DisconnectMeta() {
  const navigate = useNavigate()
  const [asking, setAsking] = useState(false)
  const [busy, setBusy] = useState(false)
  const isShown = useMountedRef()

  async function disconnect() {
    setBusy(true)
    const result = await resultOf(api.meta.disconnect())
    // If the operator has opened another page in the meantime, that page stays open.
    const leadsBack = isShown.current
    setBusy(false)
    setAsking(false)
    const code = result.ok || !('error' in result) ? undefined : errorCodeOf(result.error)
    track('connection_disconnect_submitted', { provider: 'meta', ok: result.ok, error_code: code })
    if (!result.ok) return showResult(result, 'meta_disconnect')
    forgetMetaLink()
    notify(COPY.disconnected)
    if (leadsBack) void navigate(ROUTES.settingsConnections, { replace: true })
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
          // Keeps the dialog open until Meta is disconnected.
          event.preventDefault()
          onConfirm()
        }}
      >
        {COPY.confirm.confirm}
      </AlertDialogAction>
    }
  />
)
