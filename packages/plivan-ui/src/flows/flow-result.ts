import type { ActionNotDone, ActionResult } from '../core/actions/action-result.ts'
import { type IconName } from '../kit/look/icon.tsx'

/** What an operation on the flows came to. Its message may have an icon of its own. */
export type FlowResult = ActionResult<{ icon?: IconName }>

/** For what cannot be done and needs no request to know it. */
export const refusedWith = (message: string) =>
  ({ ok: false, why: 'refused', message, error: new Error(message) }) satisfies ActionNotDone
