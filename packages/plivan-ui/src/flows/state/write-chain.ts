import { NOTHING } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { signOutSignal } from '../../core/until-sign-out.ts'
import type { FlowResult } from '../flow-result.ts'

/** The newest write of each key. */
const tails = new Map<string, { own: object; ended: Promise<void> }>()
onSignOut(() => tails.clear())

/**
 * Runs writes of one key in the order in which they were asked for, each when the one before it has
 * ended. `isLast` tells a write whether it is still the newest.
 */
export function after(key: string, write: (isLast: () => boolean) => Promise<FlowResult>) {
  const signal = signOutSignal()
  const own = {}
  const isLast = () => tails.get(key)?.own === own
  const before = tails.get(key)?.ended ?? Promise.resolve()
  const result = before.then<FlowResult>(() => (signal.aborted ? NOTHING : write(isLast)))
  const ended = result
    .catch(() => {})
    .then(() => {
      if (isLast()) tails.delete(key)
    })
  tails.set(key, { own, ended })
  return result
}
