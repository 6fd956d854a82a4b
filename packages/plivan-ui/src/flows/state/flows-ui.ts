import type { FlowStatus } from '@plivan/contract/records/flow.ts'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import { createOptimisticWrites } from '../../core/writes/optimistic-writes.ts'
import { perKey } from '../../core/writes/queue.ts'
import type { AdsSources } from '../entry/snapshot.ts'

interface Shown {
  status: Readonly<Record<string, FlowStatus>>
  previous: Readonly<Record<string, FlowStatus>>
  selected: Readonly<Record<string, number>>
  numbers: boolean
  fresh: string | null
  runs: AdsSources['runs']
  refusals: AdsSources['refusals']
}

/**
 * The state of the flows that exists only in this window. `RetargetingSnapshot` explains the
 * fields.
 */
export const useFlowsUi = create<Shown>(() => ({
  status: {},
  previous: {},
  selected: {},
  numbers: true,
  fresh: null,
  runs: {},
  refusals: {},
}))
onSignOut(() => useFlowsUi.setState(useFlowsUi.getInitialState()))

/** The fields that hold a value for each flow. */
type ByFlow = 'status' | 'previous' | 'selected' | 'runs' | 'refusals'

/** Sets the value of a flow, or removes it. */
export function setFlowValue<Part extends ByFlow>(
  part: Part,
  id: string,
  value?: Shown[Part][string],
) {
  useFlowsUi.setState((shown) => {
    const { [id]: _, ...rest } = shown[part]
    return { [part]: value === undefined ? rest : { ...rest, [id]: value } }
  })
}

/** The status that a flow shows while a change is being written; undefined afterwards. */
export const statusWritesOf = perKey((id) =>
  createOptimisticWrites<FlowStatus | undefined>({
    get: () => useFlowsUi.getState().status[id],
    set: (status) => setFlowValue('status', id, status),
  }),
)

export const selectStep = (flowId: string, index: number) => setFlowValue('selected', flowId, index)
export const toggleNumbers = () => useFlowsUi.setState(({ numbers }) => ({ numbers: !numbers }))
export const clearFresh = () => useFlowsUi.setState({ fresh: null })
