import type { CreateAdSet } from '@plivan/contract/records/meta-write.ts'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { ROUTES } from '../../core/routes.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { logActivity } from '../entry/activity-log.ts'
import { changeAtMeta } from '../entry/change-at-meta.ts'
import { reloadTrees } from '../entry/meta-tree.ts'
import { ALL_CAMPAIGNS_GROUP } from '../state/campaigns-data.ts'
import { campaignsNow } from '../state/campaigns-now.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

const COPY = OPERATIONS_COPY.adSet

const creations = createOneAtATime()

/** Makes an ad set in a campaign. */
export const createAdSet = (input: CreateAdSet): Promise<ActionResult> =>
  creations.run(`${input.campaignId} ${input.name}`, () => createAtMeta(input))

async function createAtMeta(input: CreateAdSet): Promise<ActionResult> {
  const { campaignId, name } = input
  const known = new Set(campaignsNow().data?.adSets.map(({ id }) => id))
  const answer = await changeAtMeta(api.meta.createAdSet(input))
  await reloadTrees()
  if (!answer.ok && answer.why !== 'unknown') return answer

  const { data } = campaignsNow()
  // Without an answer only the account tells whether it was made.
  const found = data?.adSets.find(
    (adSet) => !known.has(adSet.id) && adSet.campaignId === campaignId && adSet.name === name,
  )
  const adsetId = (answer.ok && answer.value.adsetId) || found?.id
  if (!adsetId) return answer.ok ? refuseWithCode('UNKNOWN', OPERATIONS_COPY.notMade) : answer
  const at = timeStamp()
  await logActivity([{ kind: 'created', campaignId, at, note: COPY.logged(name) }])
  const groupId = data?.campaigns.find(({ id }) => id === campaignId)?.groupId
  return {
    ok: true,
    message: COPY.created,
    route: ROUTES.adSet(groupId ?? ALL_CAMPAIGNS_GROUP, campaignId, adsetId),
  }
}
