import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'

/**
 * The request times out, because a later response would change a plan's card while the operator
 * reads it.
 */
const SPEND_APPROVAL_READ_TIMEOUT_MS = 10_000

interface SpendApprovalState extends ReadState {
  /** Whether to ask before credits are spent. Null while unknown. */
  ask: boolean | null
  saving: boolean
}

const useSpendApprovalStore = create<SpendApprovalState>(() => ({
  ...UNREAD,
  ask: null,
  saving: false,
}))

const {
  load: loadSpendApproval,
  refresh,
  write,
} = createStoreRead(useSpendApprovalStore, async (signal) => {
  const timeout = AbortSignal.timeout(SPEND_APPROVAL_READ_TIMEOUT_MS)
  const { ask } = await api.settings.spendApproval(AbortSignal.any([signal, timeout]))
  return { ask }
})

/** Null while loading, and on servers without this setting. */
export function useSpendApproval() {
  const ask = useSpendApprovalStore((state) => state.ask)
  // The setting may have been changed on another computer.
  useEffect(() => void refresh(), [])
  useReadOnReturn(refresh)
  return ask
}

/** Turns off the question before credits are spent. */
export const allowSpending = () => saveSpendApproval(false)

/** Saves the setting. If the server rejects it, restores the previous value and throws. */
export async function saveSpendApproval(wanted: boolean) {
  await write(
    () => ({ ask: wanted, saving: true }),
    async () => {
      const { ask } = await api.settings.setSpendApproval({ ask: wanted })
      return { status: 'ready', error: null, ask }
    },
  )
}

/** The setting with everything that its card in the settings needs. */
export function useSpendSetting() {
  const ask = useSpendApproval()
  const { status, error, errorCode, saving } = useSpendApprovalStore()
  return {
    ask,
    error,
    errorCode,
    saving,
    known: ask !== null && status !== 'error',
    loading: status === 'idle' || status === 'loading',
    set: saveSpendApproval,
    reload: () => loadSpendApproval({ force: true }),
  }
}
