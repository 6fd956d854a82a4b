import type { FlowStatus } from '@plivan/contract/records/flow.ts'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import { forEachKey } from '../../core/writes/line.ts'
import { createShownWrites } from '../../core/writes/shown-writes.ts'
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

/** What only this window knows about the flows. `RetargetingSnapshot` explains the fields. */
export const useShown = create<Shown>(() => ({
  status: {},
  previous: {},
  selected: {},
  numbers: true,
  fresh: null,
  runs: {},
  refusals: {},
}))
onSignOut(() => useShown.setState(useShown.getInitialState()))

/** The fields that hold a value for each flow. */
type ByFlow = 'status' | 'previous' | 'selected' | 'runs' | 'refusals'

/** Sets the value of a flow, or removes it. */
export function note<Part extends ByFlow>(part: Part, id: string, value?: Shown[Part][string]) {
  useShown.setState((shown) => {
    const { [id]: _, ...rest } = shown[part]
    return { [part]: value === undefined ? rest : { ...rest, [id]: value } }
  })
}

/** The status that a flow shows while a change is being written; undefined afterwards. */
export const statusOfFlow = forEachKey((id) =>
  createShownWrites<FlowStatus | undefined>({
    get: () => useShown.getState().status[id],
    set: (status) => note('status', id, status),
  }),
)

export const selectStep = (flowId: string, index: number) => note('selected', flowId, index)
export const toggleNumbers = () => useShown.setState(({ numbers }) => ({ numbers: !numbers }))
export const clearFresh = () => useShown.setState({ fresh: null })
