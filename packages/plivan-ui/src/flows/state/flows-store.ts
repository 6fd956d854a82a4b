import type { StoredFlow, UpdateFlow } from '@plivan/contract/records/flow.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'

interface FlowsState extends ReadState {
  flows: readonly StoredFlow[]
}

/** The flows stored on the server. */
export const useFlowsStore = create<FlowsState>(() => ({ ...UNREAD, flows: [] }))

const { load, change } = createStoreRead(useFlowsStore, () => api.flows.list())

export const loadFlows = (force = false) => load({ force })

export const storedFlow = (id: string) =>
  useFlowsStore.getState().flows.find((flow) => flow.id === id)

/** The ids of the known flows, to recognise a new one. */
export const knownFlows = () => new Set(useFlowsStore.getState().flows.map(({ id }) => id))

/** Adds or replaces a flow that the server has just returned. */
export const upsertFlow = (flow: StoredFlow) =>
  change(({ flows }) => {
    const at = flows.findIndex(({ id }) => id === flow.id)
    return { flows: at < 0 ? [...flows, flow] : flows.with(at, flow) }
  })

/** Stores a change of a flow, and shows the flow that the server returns. */
export async function storeFlow(id: string, change: UpdateFlow) {
  const flow = await untilSignOut(api.flows.update(id, change))
  upsertFlow(flow)
  return flow
}
