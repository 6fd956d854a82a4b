import { META_STATUS_MAX, type MetaStatus } from '@plivan/contract/records/meta-write.ts'
import {
  type ActionNotDone,
  type ActionResult,
  resultOf,
} from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { changeAtMeta } from '../entry/change-at-meta.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { OPERATIONS_COPY as COPY } from './operations-copy.ts'

type Answered = ActionResult<Pick<Statuses, 'reasons'>>

interface Statuses {
  /** For each ad that was not changed, the reason. */
  reasons: ReadonlyMap<string, string>
  /** Set if a whole request failed. */
  refusal?: ActionNotDone
}

/** Turns ads on or pauses them. After a refused request, the remaining ads are not changed. */
export async function setStatusesOnMeta(
  ids: readonly string[],
  status: MetaStatus,
): Promise<Statuses> {
  const reasons = new Map<string, string>()
  for (let at = 0; at < ids.length; at += META_STATUS_MAX) {
    const chunk = ids.slice(at, at + META_STATUS_MAX)
    // oxlint-disable-next-line no-await-in-loop -- an account's changes must reach Meta in order
    const result = await switchTogether(chunk, status)
    if (!result.ok) {
      for (const id of ids.slice(at)) reasons.set(id, reasonOf(result))
      return { reasons, refusal: result }
    }
    for (const [id, reason] of result.reasons) reasons.set(id, reason)
  }
  return { reasons }
}

async function switchTogether(ids: readonly string[], status: MetaStatus): Promise<Answered> {
  // Single ads use the request that older servers support too.
  if (ids.length === 1) return switchOneByOne(ids, status)
  const result = await resultOf(api.meta.setStatuses({ ids: [...ids], status }))
  if (!result.ok) {
    const isTooNew = 'error' in result && isManyStatusesUnknown(result.error)
    return isTooNew ? switchOneByOne(ids, status) : result
  }
  const { results, dryRun } = result.value
  if (dryRun) return refuseWithCode('DRY_RUN', COPY.trial)
  const silent = status === 'active' ? COPY.switch.notAnswered : COPY.switch.notAnsweredOff
  const answered = new Map(results.map((answer) => [answer.id, answer]))
  const left = ids.filter((id) => !answered.get(id)?.ok)
  return { ok: true, reasons: new Map(left.map((id) => [id, answered.get(id)?.error || silent])) }
}

/** Whether the server is too old to switch several ads in one request. */
const isManyStatusesUnknown = (error: unknown) =>
  isPlivanApiError(error) && (error.status === 404 || error.code === 'VALIDATION')

async function switchOneByOne(ids: readonly string[], status: MetaStatus): Promise<Answered> {
  const reasons = new Map<string, string>()
  for (const id of ids) {
    // oxlint-disable-next-line no-await-in-loop -- as above
    const result = await changeAtMeta(api.meta.setStatus({ id, status }))
    if (!result.ok && ids.length === 1) return result
    if (!result.ok) reasons.set(id, reasonOf(result))
  }
  return { ok: true, reasons }
}

const reasonOf = (result: ActionNotDone) => ('message' in result ? result.message : '')
