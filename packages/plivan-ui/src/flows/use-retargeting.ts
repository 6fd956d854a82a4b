import { useMemo } from 'react'
import { useRetargetingData } from './entry/retargeting.ts'
import { findFlow, isFlowLive, type RetargetingSnapshot, statusOf } from './entry/snapshot.ts'
import { flowRows } from './records/flow-rows.ts'
import { firstSelectable, flowSubline } from './records/flow-words.ts'
import { retargetingHead } from './records/head.ts'
import type { PageFlow } from './records/page-flow.ts'
import { turnOnConfirm } from './records/turn-on-confirm.ts'

/** The follow-ups as the pages show them. The operations on them are in `retargeting()`. */
export function useRetargeting() {
  const data = useRetargetingData()
  return useMemo(() => viewOf(data), [data])
}

function viewOf(data: RetargetingSnapshot) {
  const withFlow = <Value>(id: string | null, read: (flow: PageFlow) => Value) => {
    const flow = id === null ? undefined : findFlow(data, id)
    return flow && read(flow)
  }
  return {
    ...data,
    head: retargetingHead(data),
    rows: flowRows(data),
    flow: (id: string) => findFlow(data, id),
    isLive: (id: string) => withFlow(id, (flow) => isFlowLive(data, flow)) ?? false,
    statusOf: (flow: PageFlow) => statusOf(data, flow),
    subline: (flow: PageFlow) => flowSubline(data, flow),
    /** The details for the dialog that confirms turning on a flow. */
    confirm: (id: string | null) => withFlow(id, (flow) => turnOnConfirm(data, flow)),
    /** The index of the open step of a flow. */
    selectedStep: (flow: PageFlow) => data.selected[flow.id] ?? firstSelectable(flow),
  }
}
