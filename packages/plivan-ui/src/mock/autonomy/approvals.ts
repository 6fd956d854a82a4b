import { create } from 'zustand'
import { derive } from '../../core/adapters/derive.ts'
import type { Adapters } from '../../core/adapters/registry.ts'
import { specRoute } from '../../core/legacy-address.ts'
import type { AttentionRow } from '../../data/entry/attention-row.ts'
import type { Approval } from '../../suggestions/entry/approvals.ts'

/** Videos whose key frames are waiting for approval. Initially empty. */
export const useApprovalsStore = Object.assign(
  create<{ list: readonly Approval[] }>(() => ({ list: [] })),
  { reset: () => useApprovalsStore.setState({ list: [] }) },
)

export function createMockApprovalsAdapter(): Adapters['approvals'] {
  const { setState } = useApprovalsStore
  const { getSnapshot, subscribe } = derive([useApprovalsStore], () => {
    const { list } = useApprovalsStore.getState()
    return { list, attention: approvalsAttention(list) }
  })
  return {
    getSnapshot,
    subscribe,
    load: async () => getSnapshot(),
    async add(approval) {
      setState(({ list }) => ({ list: [...list.filter(({ id }) => id !== approval.id), approval] }))
    },
    async remove(wanted) {
      const { list } = useApprovalsStore.getState()
      const others = list.filter(({ id }) => id !== wanted)
      setState({ list: others })
      return { ok: others.length < list.length }
    },
    async changed(wanted, frames) {
      setState(({ list }) => ({
        list: list.map((one) => (one.id === wanted ? { ...one, frames } : one)),
      }))
    },
  }
}

/** The row on Home about these approvals, or null if there are none. */
export function approvalsAttention(list: readonly Approval[]): AttentionRow | null {
  if (list.length === 0) return null
  const frames = list.flatMap((approval) => approval.frames)
  const approved = frames.filter((frame) => frame.approved).length
  return {
    id: 'a-ap',
    tone: 'amber',
    ico: 'layers',
    title:
      list.length === 1
        ? 'A video is waiting on step 2'
        : `${list.length} videos are waiting on step 2`,
    sub: `Key frames drawn · ${approved} of ${frames.length} approved · the videos are made as soon as the rest have a yes`,
    link: 'Review frames',
    route: specRoute('#marketing/library'),
  }
}
