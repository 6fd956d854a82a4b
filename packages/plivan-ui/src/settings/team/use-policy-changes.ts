import type { ApprovalPolicy } from '@plivan/contract/records/approval.ts'
import { useRef, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useApprovalPolicy } from '../entry/approval-policy.ts'
import { POLICY_COPY } from './team-copy.ts'

/** Shows each change at once, and sends them one after another. What is refused goes back. */
export function usePolicyChanges() {
  const { policy, save, ...reading } = useApprovalPolicy()
  const [wanted, setWanted] = useState<Partial<ApprovalPolicy>>({})
  const sending = useRef({ last: Promise.resolve(), count: 0 })

  async function send(changes: Partial<ApprovalPolicy>) {
    try {
      await save(changes)
    } catch (error) {
      const text = errorMessage(error, POLICY_COPY.saveFailed)
      toast.error(text, { source: 'approval_policy_save', error })
      // The answer may have got lost after the change was made.
      await reading.reload()
    }
    sending.current.count -= 1
    if (sending.current.count === 0) setWanted({})
  }

  function change(changes: Partial<ApprovalPolicy>) {
    setWanted((held) => ({ ...held, ...changes }))
    sending.current.count += 1
    sending.current.last = sending.current.last.then(() => send(changes))
  }

  return { ...reading, policy: policy && { ...policy, ...wanted }, change }
}
