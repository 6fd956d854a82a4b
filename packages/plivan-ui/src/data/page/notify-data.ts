import type { ActionResult } from '../../core/actions/action-result.ts'
import { toast } from '../../kit/layers/toast.tsx'

/** Shows the result of an action in a notice, if it has a message. */
export function notifyData(result: ActionResult) {
  if (!('message' in result) || !result.message) return
  // The id prevents a second click from showing the same notice twice.
  if (result.ok) toast.success(result.message, { id: result.message })
  else
    toast.error(result.message, {
      source: 'data',
      ...('error' in result && { error: result.error }),
    })
}
