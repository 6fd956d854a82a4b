import {
  type FlowAdsPatch,
  FlowExistsSchema,
  type StoredFlow,
  type TriggerDef,
  type UpdateFlow,
} from '@plivan/contract/records/flow.ts'
import { api } from '../../core/api/api.ts'
import { errorDetails } from '../../core/errors/api-error.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import { findFlow, isStored } from '../entry/snapshot.ts'
import {
  createInputOf,
  type PageFlow,
  pageFlowOf,
  type PageStep,
  storedStepOf,
} from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import {
  knownFlows,
  landFlow,
  loadFlows,
  storedFlow,
  storeFlow,
  useFlowsStore,
} from './flows-store.ts'
import { note, useShown } from './shown.ts'
import { flowsNow } from './snapshot.ts'

/** The flow as it is now. */
export const flowNow = (id: string) => findFlow({ flows: flowsNow() }, id)

/** What a write changes in a flow. */
interface FlowChange {
  steps?: readonly PageStep[]
  trigger?: string
  triggerDef?: TriggerDef
  ads?: FlowAdsPatch
}

/**
 * Writes a change to a flow as it is when its turn comes. A template becomes a draft of the shop with
 * its first change; where a colleague was faster, the change goes to their draft.
 */
export async function writeFlow(flow: PageFlow, change: (flow: PageFlow) => FlowChange) {
  if (isStored(flowNow(flow.id) ?? flow)) await readAgain()
  const present = flowNow(flow.id) ?? flow
  if (isStored(present)) return update(present, change(present))
  const { steps = present.steps, trigger = present.trigger, triggerDef } = change(present)
  const body = createInputOf({ ...present, steps: [...steps], trigger })
  const { flow: stored, isNew } = await createFlowOnce({
    ...body,
    ...(triggerDef && { triggerDef }),
  })
  if (isNew) return landed(present, stored)
  const theirs = pageFlowOf(stored)
  carrySelection(present, stored)
  return update(theirs, change(theirs))
}

/** Steps are stored all at once: with those of an old reading, a colleague's change would be undone. */
async function readAgain() {
  await untilSignOut(loadFlows(true))
  const { error } = useFlowsStore.getState()
  if (error !== null) throw new Error(error)
}

/** The flow on the server. A template becomes a draft first. */
export async function ensureStored(flow: PageFlow) {
  const present = flowNow(flow.id) ?? flow
  if (isStored(present)) return present
  const { flow: stored } = await createFlowOnce(createInputOf(present))
  return pageFlowOf(landed(present, stored))
}

/** Finds the shop's flow where it has one of the same template already. */
async function createFlowOnce(body: ReturnType<typeof createInputOf>) {
  try {
    return { flow: await untilSignOut(api.flows.create(body, knownFlows())), isNew: true }
  } catch (error) {
    const { data } = FlowExistsSchema.safeParse(errorDetails(error))
    if (!data) throw error
    await untilSignOut(loadFlows(true))
    const flow = storedFlow(data.flowId)
    if (!flow) throw new Error(RETARGETING_COPY.done.unreadable, { cause: error })
    return { flow, isNew: false }
  }
}

function update({ id }: PageFlow, { steps, ...rest }: FlowChange) {
  const body: UpdateFlow = { ...rest, ...(steps && { steps: steps.map(storedStepOf) }) }
  return storeFlow(id, body)
}

function landed(from: PageFlow, stored: StoredFlow) {
  carrySelection(from, stored)
  landFlow(stored)
  return stored
}

interface Steps {
  id: string
  steps: readonly unknown[]
}

/** Where a template's step stands in the draft: the server may have put a trigger before the others. */
export const carriedIndex = (index: number, from: Steps, to: Steps) =>
  from.id === to.id ? index : index + Math.max(to.steps.length - from.steps.length, 0)

/** Keeps the same step open when a template gets the id of its draft. */
function carrySelection(from: PageFlow, to: StoredFlow) {
  const { selected } = useShown.getState()
  const index = selected[from.id]
  if (from.id === to.id || index === undefined || selected[to.id] !== undefined) return
  note('selected', to.id, carriedIndex(index, from, to))
}
