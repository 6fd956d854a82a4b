import type { ApprovalHold } from '@plivan/contract/records/approval.ts'
import { useState } from 'react'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { ApprovalHoldNotice } from '../../work/answers/approval-hold-notice.tsx'
import type { FlowResult } from '../flow-result.ts'
import { notifyResult } from '../notify.tsx'

interface Press {
  /** Runs the operation, also for the second time after an approval. */
  again: () => Promise<FlowResult>
  /** What the approver's button says. */
  action: string
  source: string
}

/**
 * Runs an operation and shows its outcome. If it needs an approval, a notice stays until it is
 * done.
 */
export function useHeldPress() {
  const [held, setHeld] = useState<Press & { hold: ApprovalHold }>()
  const isShown = useMountedRef()

  async function press(wanted: Press) {
    const result = await wanted.again()
    // If the operator has left the page in the meantime, the notice would go unseen.
    if (!result.ok && result.why === 'held' && isShown.current) {
      setHeld({ ...wanted, hold: result.hold })
      return
    }
    setHeld(undefined)
    notifyResult(result, wanted.source)
  }

  async function retry() {
    if (!held) return
    const result = await held.again()
    // The notice stays open and shows the message.
    if (!result.ok && 'message' in result) throw new Error(result.message)
    setHeld(undefined)
    notifyResult(result, held.source)
  }

  return {
    press,
    notice: held && (
      <div className="mb-4">
        <ApprovalHoldNotice hold={held.hold} action={held.action} onRetry={retry} />
      </div>
    ),
  }
}
