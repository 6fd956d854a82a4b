import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

/** A later answer would change a plan's card while the operator reads it. */
const SPEND_APPROVAL_READ_TIMEOUT_MS = 10_000

interface SpendApprovalState extends ReadState {
  /** The account wants to be asked before credits are spent. Null while it is not known. */
  ask: boolean | null
}

const useSpendApprovalStore = create<SpendApprovalState>(() => ({ ...UNREAD, ask: null }))

const { refresh } = createStoreRead(useSpendApprovalStore, async (signal) => {
  const timeout = AbortSignal.timeout(SPEND_APPROVAL_READ_TIMEOUT_MS)
  const { ask } = await api.settings.spendApproval(AbortSignal.any([signal, timeout]))
  return { ask }
})

/** Keeps the setting that was just read or written. */
export const noteSpendApproval = (ask: boolean) =>
  useSpendApprovalStore.setState({ status: 'ready', error: null, ask })

/** Null while it is not known, and on a server without this setting. */
export function useSpendApproval() {
  const { status, ask } = useSpendApprovalStore()
  useEffect(() => {
    if (status === 'idle') void refresh()
  }, [status])
  return ask
}

/** The account is not asked any more before credits are spent. */
export async function allowSpending() {
  const { ask } = await api.settings.setSpendApproval({ ask: false })
  noteSpendApproval(ask)
}
