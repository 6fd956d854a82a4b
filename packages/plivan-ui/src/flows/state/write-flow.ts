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
  upsertFlow,
  loadFlows,
  storedFlow,
  storeFlow,
  useFlowsStore,
} from './flows-store.ts'
import { setFlowValue, useFlowsUi } from './flows-ui.ts'
import { flowsNow } from './snapshot.ts'

export const flowNow = (id: string) => findFlow({ flows: flowsNow() }, id)

interface FlowChange {
  steps?: readonly PageStep[]
  trigger?: string
  triggerDef?: TriggerDef
  ads?: FlowAdsPatch
}

/**
 * Applies a change to the latest version of a flow and stores it. The first change turns a template
 * into a draft of the shop. If a colleague has already created that draft, the change is applied to
 * it.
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

/**
 * All steps of a flow are stored together, so writing outdated ones would undo a colleague's
 * change.
 */
async function readAgain() {
  await untilSignOut(loadFlows(true))
  const { error } = useFlowsStore.getState()
  if (error !== null) throw new Error(error)
}

/** Returns the stored flow. A template is stored as a draft first. */
export async function ensureStored(flow: PageFlow) {
  const present = flowNow(flow.id) ?? flow
  if (isStored(present)) return present
  const { flow: stored } = await createFlowOnce(createInputOf(present))
  return pageFlowOf(landed(present, stored))
}

/** Creates a flow, or returns the shop's existing flow of the same template. */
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
  upsertFlow(stored)
  return stored
}

interface Steps {
  id: string
  steps: readonly unknown[]
}

/**
 * Converts the index of a template's step to its index in the draft, which may start with an added
 * trigger.
 */
export const indexInDraft = (index: number, from: Steps, to: Steps) =>
  from.id === to.id ? index : index + Math.max(to.steps.length - from.steps.length, 0)

/** Keeps the same step open when a template gets the id of its draft. */
function carrySelection(from: PageFlow, to: StoredFlow) {
  const { selected } = useFlowsUi.getState()
  const index = selected[from.id]
  if (from.id === to.id || index === undefined || selected[to.id] !== undefined) return
  setFlowValue('selected', to.id, indexInDraft(index, from, to))
}
