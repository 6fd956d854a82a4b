import type { ApprovalHold } from '@plivan/contract/records/approval.ts'
import { create } from 'zustand'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'

/** A change that an approver must let through before Meta hears of it. */
export interface HeldChange {
  hold: ApprovalHold
  /** What would change, such as "Campaign “Gift boxes”". */
  what: string
  /** Some of it went through before an approval was asked for. */
  partly?: boolean
  /** Sends it again. */
  again: () => Promise<ActionResult>
}

/** What this window wanted to change and may not yet, wherever that was asked for. */
export const useHeldChanges = create<{ changes: readonly HeldChange[] }>(() => ({ changes: [] }))
onSignOut(() => useHeldChanges.setState({ changes: [] }))

/** A change that is held once more takes its own place. */
export const keepHeld = (held: HeldChange) =>
  useHeldChanges.setState(({ changes }) => ({
    changes: [...without(changes, held), held],
  }))

export const dropHeld = (held: Pick<HeldChange, 'what'>) =>
  useHeldChanges.setState(({ changes }) => ({ changes: without(changes, held) }))

const without = (changes: readonly HeldChange[], { what }: Pick<HeldChange, 'what'>) =>
  changes.filter((other) => other.what !== what)
