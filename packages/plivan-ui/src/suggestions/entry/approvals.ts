import type { FeatureAdapter } from '../../core/adapters/feature-adapter.ts'
import { registerAdapter } from '../../core/adapters/registry.ts'
import type { AttentionRow } from '../../data/entry/attention-row.ts'

/** A video that is made once all of its key frames are approved. */
export interface Approval {
  id: string
  frames: readonly { approved: boolean }[]
}

/** Videos whose key frames wait for approval. Only the sample shop fills this list. */
interface ApprovalsSnapshot {
  list: readonly Approval[]
  attention: AttentionRow | null
}

interface ApprovalsAdapter extends FeatureAdapter<ApprovalsSnapshot> {
  add: (approval: Approval) => Promise<void>
  remove: (id: string) => Promise<{ ok: boolean }>
  changed: (id: string, frames: Approval['frames']) => Promise<void>
}

const EMPTY: ApprovalsSnapshot = { list: [], attention: null }

/**
 * For real shops, pending approvals appear on the board and in the Library, so this list stays
 * empty.
 */
const createEmptyApprovalsAdapter = (): ApprovalsAdapter => ({
  getSnapshot: () => EMPTY,
  subscribe: () => () => {},
  load: async () => EMPTY,
  add: async () => {},
  remove: async () => ({ ok: false }),
  changed: async () => {},
})

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    approvals: ApprovalsAdapter
  }
}
registerAdapter('approvals', createEmptyApprovalsAdapter)
