import type { FlowStatus } from '@plivan/contract/records/flow.ts'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import { loadFlows, storedFlow } from './flows-store.ts'

/** Writes a flow's status. When no answer comes, it looks whether the change was made after all. */
export async function storeStatus(id: string, status: FlowStatus) {
  try {
    return await untilSignOut(api.flows.update(id, { status }))
  } catch (error) {
    if (!isUnanswered(error)) throw error
    await untilSignOut(loadFlows(true))
    const stored = storedFlow(id)
    if (stored?.status !== status) throw error
    return stored
  }
}
