import type { ApprovalHold } from '@plivan/contract/records/approval.ts'
import { useRef, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { unitWord } from '../../lib/words.ts'
import { APPROVALS_COPY as COPY } from './approvals-copy.ts'
import { useCanApprove } from './membership.ts'
import { showFailure } from './show-result.ts'

/** Says which change waits, and whose approval it needs. */
export const approvalSentence = ({ rule, approverRole }: ApprovalHold) =>
  COPY.needs(COPY.what[rule], approverRole ? COPY.oneOf(unitWord(approverRole, 2)) : COPY.anyone)

interface ApprovalHoldNoticeProps {
  hold: ApprovalHold
  /** Replaces the sentence about the change. */
  message?: string
  /** The description of the change that the approver sees. */
  summary?: string
  /** Whether a part of the change has already been made. */
  partly?: boolean
  /** The label of the button that approves the change and sends it again. */
  action?: string
  disabled?: boolean
  /** Sends the held change again. */
  onRetry: () => Promise<unknown>
}

/** Shown where a change was held back. A member who may approve it can do so here with one press. */
export function ApprovalHoldNotice({
  hold,
  message = '',
  summary,
  partly = false,
  action = COPY.approveAndRun,
  disabled = false,
  onRetry,
}: ApprovalHoldNoticeProps) {
  const mayApprove = useCanApprove(hold.approverRole)
  const title = mayApprove === false ? COPY.askTitle : COPY.holdTitle
  const isShown = useMountedRef()
  const isRunning = useRef(false)
  const [busy, setBusy] = useState(false)
  const [refusal, setRefusal] = useState('')

  async function approve() {
    if (isRunning.current) return
    isRunning.current = true
    setBusy(true)
    setRefusal('')
    try {
      const { rule, changeHash } = hold
      await api.approvals.approve({ rule, changeHash, ...(summary && { summary }) })
      await onRetry()
    } catch (error) {
      if (isShown.current) setRefusal(errorMessage(error, COPY.approveFailed))
      // The operator has left the page in the meantime.
      else showFailure(error, 'approval_afterwards')
    } finally {
      isRunning.current = false
      setBusy(false)
    }
  }

  return (
    <div
      role="status"
      data-rule={hold.rule}
      className="flex animate-fade-in flex-wrap items-center gap-3 rounded-md bg-amber-tint px-4 py-3 inset-ring inset-ring-amber-line"
    >
      <Icon name="shield" className="text-amber-text" />
      <div className="min-w-50 flex-1">
        <p className="text-14 font-semibold text-ink-1">{partly ? COPY.partlyTitle : title}</p>
        <p className="text-13 text-ink-2">
          {message.trim() || approvalSentence(hold)} {mayApprove === false && COPY.ask}
        </p>
        {refusal && <InlineError>{refusal}</InlineError>}
      </div>
      {mayApprove && (
        <Button
          size="sm"
          variant="primary"
          disabled={busy || disabled}
          aria-busy={busy}
          onClick={() => void approve()}
        >
          <LoadingButton isLoading={busy} loadingText={COPY.approving}>
            <Icon name="check" />
            {action}
          </LoadingButton>
        </Button>
      )}
    </div>
  )
}
