import type { FeatureAdapter } from '../../core/adapters/feature-adapter.ts'
import { enterAdapter } from '../../core/adapters/registry.ts'

/** Videos whose key frames wait for an approval, for pages that show those of the sample shop. */
interface ApprovalsSnapshot {
  list: readonly { id: string }[]
  attention: { id: string; title: string; link: string } | null
}

interface ApprovalsAdapter extends FeatureAdapter<ApprovalsSnapshot> {
  add: (id: string) => Promise<void>
  remove: (id: string) => Promise<{ ok: boolean }>
  changed: (id: string) => Promise<void>
}

const EMPTY: ApprovalsSnapshot = { list: [], attention: null }

/** What really waits stands on the board and in the Library, so that there is nothing to add. */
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
enterAdapter('approvals', createEmptyApprovalsAdapter)
