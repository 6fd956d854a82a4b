import type { ApprovalHold } from '@plivan/contract/records/approval.ts'
import { useState } from 'react'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { ApprovalHoldNotice } from '../../work/answers/approval-hold-notice.tsx'
import type { FlowResult } from '../flow-result.ts'
import { notifyResult } from '../notify.tsx'

interface Press {
  /** Runs the operation. Called again after an approval. */
  again: () => Promise<FlowResult>
  /** The label of the approver's button. */
  action: string
  source: string
}

/**
 * Runs an operation and shows its outcome. If the operation needs an approval, a notice stays
 * visible until it has run.
 */
export function useHeldPress() {
  const [held, setHeld] = useState<Press & { hold: ApprovalHold }>()
  const isShown = useMountedRef()

  async function press(wanted: Press) {
    const result = await wanted.again()
    // The notice is visible only while the operator is still on the page.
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
