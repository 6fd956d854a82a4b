import type { ActionResult } from '../../core/actions/action-result.ts'
import { toast } from '../../kit/layers/toast.tsx'

/** Says what an action came to, when it has something to say. */
export function notifyData(result: ActionResult) {
  if (!('message' in result) || !result.message) return
  // A second press says the same once.
  if (result.ok) toast.success(result.message, { id: result.message })
  else
    toast.error(result.message, {
      source: 'data',
      ...('error' in result && { error: result.error }),
    })
}
