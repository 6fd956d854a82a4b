import type { CreateAdSet } from '@plivan/contract/records/meta-write.ts'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { ROUTES } from '../../core/routes.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { logActivity } from '../entry/activity-log.ts'
import { changeAtMeta } from '../entry/change-at-meta.ts'
import { heldTree, readAccount, reloadTrees } from '../entry/meta-tree.ts'
import { keepOwnAdSet } from '../entry/own-steps.ts'
import { ALL_CAMPAIGNS_GROUP } from '../state/campaigns-data.ts'
import { campaignsNow } from '../state/campaigns-now.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

const COPY = OPERATIONS_COPY.adSet

const creations = createOneAtATime()

export const createAdSet = (input: CreateAdSet): Promise<ActionResult<{ adsetId: string }>> =>
  creations.run(`${input.campaignId} ${input.name}`, () => createAtMeta(input))

/**
 * For each ad set that was requested but never confirmed: the ad sets that the account had before
 * the request.
 */
const unanswered = new Map<string, ReadonlySet<string>>()
onSignOut(() => unanswered.clear())

async function createAtMeta(input: CreateAdSet): Promise<ActionResult<{ adsetId: string }>> {
  const { campaignId, name } = input
  const asked = JSON.stringify(input)
  // The earlier attempt may have created the ad set although its answer was lost.
  const account = unanswered.has(asked) && (await readAccount())
  if (account && !account.ok) return account
  const known = unanswered.get(asked) ?? new Set(campaignsNow().data?.adSets.map(({ id }) => id))
  // If the answer was lost, only the account shows whether the ad set was created.
  const madeSince = () =>
    campaignsNow().data?.adSets.find(
      (adSet) => !known.has(adSet.id) && adSet.campaignId === campaignId && adSet.name === name,
    )?.id

  const found = account && madeSince()
  const answer = found
    ? { ok: true as const, value: { adsetId: found } }
    : await changeAtMeta(api.meta.createAdSet(input))
  if (answer.ok && answer.value.adsetId) {
    keepOwnAdSet(heldTree()?.accountId, answer.value.adsetId, input)
  }
  await reloadTrees()
  if (!answer.ok && answer.why !== 'unknown') return answer
  const adsetId = (answer.ok && answer.value.adsetId) || madeSince()
  if (!adsetId) {
    unanswered.set(asked, known)
    return answer.ok ? refuseWithCode('UNKNOWN', OPERATIONS_COPY.notMade) : answer
  }
  unanswered.delete(asked)
  const at = timeStamp()
  await logActivity([{ kind: 'created', campaignId, at, note: COPY.logged(name) }])
  const groupId = campaignsNow().data?.campaigns.find(({ id }) => id === campaignId)?.groupId
  return {
    ok: true,
    message: COPY.created,
    route: ROUTES.adSet(groupId ?? ALL_CAMPAIGNS_GROUP, campaignId, adsetId),
    adsetId,
  }
}
