import type { MetaAd } from '@plivan/contract/records/meta-tree.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { logActivity } from '../entry/activity-log.ts'
import { changeAtMeta } from '../entry/change-at-meta.ts'
import { heldTree, readAccount, reloadTrees } from '../entry/meta-tree.ts'
import { keepOwnAd } from '../entry/own-steps.ts'
import { whereOf } from '../entry/where.ts'
import { listedAd } from '../state/ad-set-range.ts'
import { campaignsNow } from '../state/campaigns-now.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { writeLinks } from '../state/write-links.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

const COPY = OPERATIONS_COPY.copied

const copies = createOneAtATime()

/** Copies an ad into another ad set, where it starts paused. */
export const copyAd = (adId: string, adsetId: string): Promise<ActionResult> =>
  copies.run(`${adId} ${adsetId}`, () => copyAtMeta(adId, adsetId))

/**
 * For each copy that was requested but never confirmed: the ads that the account had before the
 * request.
 */
const unanswered = new Map<string, ReadonlySet<string>>()
onSignOut(() => unanswered.clear())

async function copyAtMeta(originalId: string, adsetId: string): Promise<ActionResult> {
  const { data, published } = campaignsNow()
  const ad = listedAd(originalId)
  const adSet = data?.adSets.find(({ id }) => id === adsetId)
  if (!data || !ad || !adSet) return NOTHING
  if (adSet.id === ad.adsetId) return refuseWithCode('SAME_AD_SET', COPY.same)

  const asked = `${ad.id} ${adsetId}`
  // The earlier attempt may have created the copy although its answer was lost.
  const account = unanswered.has(asked) && (await readAccount())
  if (account && !account.ok) return account
  const known = unanswered.get(asked) ?? new Set(data.ads.map(({ id }) => id))
  const found = account && copyIn(adsetId, ad, known)
  const answer = found
    ? { ok: true as const, value: found }
    : await changeAtMeta(api.meta.copyAd(ad.id, { adsetId }))
  if (!answer.ok) await reloadTrees()
  const made = answer.ok ? answer.value : answer.why === 'unknown' && copyIn(adsetId, ad, known)
  if (!made) {
    if (!answer.ok && answer.why === 'unknown') unanswered.set(asked, known)
    return answer
  }
  unanswered.delete(asked)
  const { adId, creativeId = null } = made
  const { campaignId } = adSet
  const at = timeStamp()
  const note = COPY.logged(ad.name, adSet.name)
  const original = published.find((link) => link.adId === ad.id)
  const renderId = original?.renderId
  if (adId) keepOwnAd(heldTree()?.accountId, { ...ad, id: adId, adsetId, campaignId })
  await Promise.all([
    adId && renderId && writeLinks([{ renderId, adId, creativeId, adsetId, campaignId, at }]),
    logActivity([{ kind: 'publish', campaignId, at, note, ...(adId && { adId }) }]),
    answer.ok && reloadTrees(),
  ])
  const { route } = whereOf(data, { adsetId, campaignId })
  return { ok: true, message: COPY.done(ad.name, adSet.name), route }
}

/**
 * Looks for the copy in the account, which has just been read again. If the answer was lost, only
 * the account shows whether the copy was created.
 */
function copyIn(adsetId: string, original: MetaAd, known: ReadonlySet<string>) {
  const shown = shownBy(original)
  const copy = heldTree()?.ads.find(
    (ad) => !known.has(ad.id) && ad.adsetId === adsetId && shown && shownBy(ad) === shown,
  )
  return copy && { adId: copy.id, creativeId: copy.creative?.id }
}

/**
 * Identifies an ad and its copies by their creative, or by their ad copy if the server sends no id
 * for the creative.
 */
function shownBy({ creative }: MetaAd) {
  const { id, headline, text, link } = creative ?? {}
  return id ?? [headline, text, link].flatMap((words) => words || []).join('\n')
}
