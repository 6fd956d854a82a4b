import { type ActionResult, refusalOf } from '../../core/actions/action-result.ts'
import { readingTime, toast, toastWithUndo, UNDO_MS } from '../../kit/layers/toast.tsx'
import { APPROVALS_COPY } from './approvals-copy.ts'
import { dropHeld, type HeldChange, keepHeld } from './held-changes.ts'

/**
 * Tells the operator what an action came to, and offers to take it back where that is possible.
 * What waits for an approval is kept with `held`, so that it can go on later.
 */
export function showResult(
  result: ActionResult<{ partly?: boolean }>,
  source: string,
  held?: Omit<HeldChange, 'hold'>,
) {
  if (result.ok) {
    // It may have been approved elsewhere meanwhile.
    if (held && !result.partly) dropHeld(held)
    return showDone(result, source)
  }
  if (result.why === 'nothing') return
  if (result.why === 'held' && held) {
    keepHeld({ ...held, hold: result.hold, partly: result.partly })
    const words = APPROVALS_COPY.held(held.what)
    toast.info(words, { duration: readingTime(words) })
    return
  }
  toast.error(result.message, { source, ...('error' in result && { error: result.error }) })
}

/**
 * Tells the operator why an action came to nothing: a request that failed, or a reason in words.
 * `say` makes a sentence of the reason. It tells what stayed as it was, which nobody knows when no
 * answer came.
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
    const takeBack = async () => showResult(await undo(), `${source}_undo`)
    toastWithUndo(message, () => void takeBack(), { duration: UNDO_MS })
  } else if (partly) toast.warning(message, { source })
  else toast.success(message)
}
