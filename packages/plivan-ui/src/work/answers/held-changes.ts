import type { ApprovalHold } from '@plivan/contract/records/approval.ts'
import { create } from 'zustand'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'

/** A change that needs an approval before it is sent to Meta. */
export interface HeldChange {
  hold: ApprovalHold
  /** What would change, such as "Campaign “Gift boxes”". */
  what: string
  /** Whether a part of the change was made before it needed an approval. */
  partly?: boolean
  /** Sends the change again. */
  again: () => Promise<ActionResult>
}

/** All changes of this window that wait for an approval, whichever page they were made on. */
export const useHeldChanges = create<{ changes: readonly HeldChange[] }>(() => ({ changes: [] }))
onSignOut(() => useHeldChanges.setState({ changes: [] }))

/** Adds a held change, in place of an earlier one with the same `what`. */
export const addHeldChange = (held: HeldChange) =>
  useHeldChanges.setState(({ changes }) => ({
    changes: [...without(changes, held), held],
  }))

export const dropHeld = (held: Pick<HeldChange, 'what'>) =>
  useHeldChanges.setState(({ changes }) => ({ changes: without(changes, held) }))

const without = (changes: readonly HeldChange[], { what }: Pick<HeldChange, 'what'>) =>
  changes.filter((other) => other.what !== what)
