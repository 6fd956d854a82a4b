import { notify } from '../kit/layers/notify.tsx'
import { toastWithUndo, UNDO_MS } from '../kit/layers/toast.tsx'
import { Icon } from '../kit/look/icon.tsx'
import { showResult } from '../work/answers/show-result.ts'
import type { FlowResult } from './flow-result.ts'

/** Shows the outcome of an operation. `source` names the place where it was started. */
export function notifyResult(result: FlowResult, source: string) {
  if (result.ok) {
    const { message, icon = 'check-circle', undo } = result
    if (!message) return
    if (!undo) {
      notify(message, icon)
      return
    }
    const takeBack = async () => notifyResult(await undo(), `${source}_undo`)
    toastWithUndo(message, () => void takeBack(), {
      duration: UNDO_MS,
      icon: <Icon name={icon} className="text-green-text" />,
    })
  } else showResult(result, source)
}
