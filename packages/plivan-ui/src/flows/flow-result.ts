import type { ActionNotDone, ActionResult } from '../core/actions/action-result.ts'
import { type IconName } from '../kit/look/icon.tsx'

/** The outcome of an operation on the flows. Its message may have a custom icon. */
export type FlowResult = ActionResult<{ icon?: IconName }>

/** The result of an operation that is refused without asking the server. */
export const refusedWith = (message: string) =>
  ({ ok: false, why: 'refused', message, error: new Error(message) }) satisfies ActionNotDone
