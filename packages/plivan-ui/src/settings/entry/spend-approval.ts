import { useEffect } from 'react'
import { create } from 'zustand'
import { orMade } from '../../core/actions/or-made.ts'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { onSignOut } from '../../core/sign-out.ts'

/** A later answer would change a plan's card while the operator reads it. */
const SPEND_APPROVAL_READ_TIMEOUT_MS = 10_000

interface SpendApprovalState extends ReadState {
  /** The account wants to be asked before credits are spent. Null while it is not known. */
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
  change,
} = createStoreRead(useSpendApprovalStore, async (signal) => {
  const timeout = AbortSignal.timeout(SPEND_APPROVAL_READ_TIMEOUT_MS)
  const { ask } = await api.settings.spendApproval(AbortSignal.any([signal, timeout]))
  return { ask }
})

/** Null while it is not known, and on a server without this setting. */
export function useSpendApproval() {
  const { status, ask } = useSpendApprovalStore()
  useEffect(() => {
    if (status === 'idle') void refresh()
  }, [status])
  return ask
}

/** The account is not asked any more before credits are spent. */
export const allowSpending = () => saveSpendApproval(false)

/** The last press decides what an answer may still change. */
let lastPress = {}
onSignOut(() => {
  lastPress = {}
})

/** Shows the new value at once. After a refusal the server says what holds, and this fails. */
export async function saveSpendApproval(wanted: boolean) {
  const press = {}
  lastPress = press
  useSpendApprovalStore.setState({ ask: wanted, saving: true })
  try {
    const { ask } = await orMade(api.settings.setSpendApproval({ ask: wanted }), async () => {
      const now = await api.settings.spendApproval()
      return now.ask === wanted ? now : undefined
    })
    if (press === lastPress) change(() => ({ status: 'ready', error: null, ask, saving: false }))
  } catch (error) {
    if (press === lastPress) {
      await loadSpendApproval({ force: true })
      useSpendApprovalStore.setState({ saving: false })
    }
    throw error
  }
}

/** The setting with everything that its own card needs. */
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
