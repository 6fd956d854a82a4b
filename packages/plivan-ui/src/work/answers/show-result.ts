import { type ActionResult, refusalOf } from '../../core/actions/action-result.ts'
import { readingTime, toast, toastWithUndo, UNDO_MS } from '../../kit/layers/toast.tsx'
import { APPROVALS_COPY } from './approvals-copy.ts'
import { dropHeld, type HeldChange, addHeldChange } from './held-changes.ts'

/**
 * Tells the operator the outcome of an action, and offers to undo it where that is possible. `held`
 * describes the change, which is kept if it needs an approval first.
 */
export function showResult(
  result: ActionResult<{ partly?: boolean }>,
  source: string,
  held?: Omit<HeldChange, 'hold'>,
) {
  if (result.ok) {
    // The held change may have been approved elsewhere.
    if (held && !result.partly) dropHeld(held)
    return showDone(result, source)
  }
  if (result.why === 'nothing') return
  if (result.why === 'held' && held) {
    addHeldChange({ ...held, hold: result.hold, partly: result.partly })
    const words = APPROVALS_COPY.held(held.what)
    toast.info(words, { duration: readingTime(words) })
    return
  }
  toast.error(result.message, { source, ...('error' in result && { error: result.error }) })
}

/**
 * Tells the operator why an action failed. `failure` is an error, or the reason in words. `say`
 * puts the reason into a sentence that also says what stayed unchanged. `say` is not used if no
 * answer came, because the change may have been made.
 */
export function showFailure(failure: unknown, source: string, say = (reason: string) => reason) {
  const result = refusalOf(failure)
  const isKnown = result.why === 'refused'
  showResult(isKnown ? { ...result, message: say(result.message) } : result, source)
}

type Done = Extract<ActionResult<{ partly?: boolean }>, { ok: true }>

function showDone({ message, undo, partly }: Done, source: string) {
  if (!message) return
  if (undo) {
    const held = { what: APPROVALS_COPY.undoOf(message), again: undo }
    const takeBack = async () => showResult(await undo(), `${source}_undo`, held)
    toastWithUndo(message, () => void takeBack(), { duration: UNDO_MS })
  } else if (partly) toast.warning(message, { source })
  else toast.success(message)
}
