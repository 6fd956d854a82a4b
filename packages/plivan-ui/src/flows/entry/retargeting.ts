import { registerAdapter, getAdapters } from '../../core/adapters/registry.ts'
import { useAdapter, useAdapterSnapshot } from '../../core/adapters/use-adapter.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { createRealRetargetingAdapter } from '../state/adapter.ts'

type Real = ReturnType<typeof createRealRetargetingAdapter>
/** A sample shop has no `reload`, because it reads nothing from the server. */
export type RetargetingAdapter = Omit<Real, 'reload'> & Partial<Pick<Real, 'reload'>>

declare module '../../core/adapters/registry.ts' {
  interface Adapters {
    retargeting: RetargetingAdapter
  }
}
registerAdapter('retargeting', createRealRetargetingAdapter)

/** The operations on the shop's follow-ups, such as `retargeting().turnOff(id)`. */
export const retargeting = () => getAdapters().retargeting

/** A source for `derive` that always reads the current adapter. */
export const retargetingSource = {
  getSnapshot: () => retargeting().getSnapshot(),
  subscribe: (listener: () => void) => retargeting().subscribe(listener),
}

const readAgain = () => void retargeting().reload?.()

/** The data about the shop's follow-ups, loaded again when the operator returns to the window. */
export function useRetargetingData() {
  const adapter = useAdapter('retargeting')
  useReadOnReturn(readAgain)
  return useAdapterSnapshot(adapter)
}
