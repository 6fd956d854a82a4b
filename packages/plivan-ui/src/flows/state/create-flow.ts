import { NOTHING, refusalOf } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { ROUTES } from '../../core/routes.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import { isStored } from '../entry/snapshot.ts'
import type { FlowResult } from '../flow-result.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { knownFlows, upsertFlow } from './flows-store.ts'
import { ensureStored, flowNow } from './write-flow.ts'

const COPY = RETARGETING_COPY
const { run } = createOneAtATime()

/**
 * Creates a flow from a template, or an empty one. If the shop already has a flow of that template,
 * opens it instead.
 */
export async function createFlow(templateId: string | null): Promise<FlowResult> {
  if (templateId === null) return run('blank', createBlank)
  const flow = flowNow(templateId)
  if (!flow) return NOTHING
  if (isStored(flow)) return { ok: true, route: ROUTES.flow(flow.id) }
  return run(templateId, async () => {
    try {
      return { ok: true, route: ROUTES.flow((await ensureStored(flow)).id) }
    } catch (error) {
      return refusalOf(error)
    }
  })
}

export const BLANK = {
  template: null,
  name: COPY.create.own,
  trigger: '',
  channels: ['email'],
  status: 'draft',
  why: '',
  steps: [],
} as const

async function createBlank(): Promise<FlowResult> {
  const blank = { ...BLANK, channels: [...BLANK.channels], steps: [] }
  try {
    const flow = await untilSignOut(api.flows.create(blank, knownFlows()))
    upsertFlow(flow)
    return opened(flow.id)
  } catch (error) {
    return refusalOf(error)
  }
}

/** The result that opens a new, empty flow. */
export const opened = (id: string): FlowResult => ({
  ok: true,
  route: ROUTES.flow(id),
  message: COPY.done.blank,
  icon: 'plus',
})
