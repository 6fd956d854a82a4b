import type { MetaAd } from '@plivan/contract/records/meta-tree.ts'
import { placeOf } from '../../campaigns/entry/account-steps.ts'
import { activityNow } from '../../campaigns/entry/activity-log.ts'
import { heldTree, LONG_RANGE } from '../../campaigns/entry/meta-tree.ts'
import { serverTime } from '../../core/transport/server-clock.ts'
import { groupBy } from '../../lib/group-by.ts'
import { DAY, HOUR } from '../../lib/times.ts'
import { isSignificant } from '../engine/gates.ts'
import { hoursIntoDay } from '../engine/real-suggestions.ts'
import { isLiveAd, snapshotsOf, switchOf } from '../engine/snapshots.ts'
import { sharedNow } from '../marks/days.ts'
import { standingOf } from '../marks/taken.ts'
import { thresholdsNow } from './proposals.ts'
import { savedRunning, saveRunning, storedDoneLogNow, storedMarksNow } from './slots.ts'

/**
 * The ads, ad sets and campaigns that Autopilot leaves alone: a person paused the ad or its whole
 * ad set, turned it on again, set the budget, or undid or dismissed a change; Meta refused a
 * change; or a change waits for a press.
 */
export function leftToPeople(): ReadonlySet<string> {
  const left = new Set(savedRunning().left)
  const stopped = heldTree(LONG_RANGE)?.ads.filter(({ adsetId }) => left.has(adsetId)) ?? []
  const waiting = [...storedMarksNow().values()].filter((mark) =>
    ['waiting', 'put away'].includes(standingOf(mark)),
  )
  return new Set([
    ...Object.keys(storedDoneLogNow().skipped),
    ...left,
    ...stopped.map(({ id }) => id),
    ...waiting.flatMap(({ objects = [] }) => objects),
    ...switchedByPeople(),
    ...budgetsOfPeople(),
    ...budgetsSetAtMeta(),
  ])
}

/** How long a new ad may take until it has been shown enough to be judged. */
const NEW_MS = 7 * DAY

/** Ads that started too recently to be judged. Autopilot leaves them alone. */
export function newAds() {
  const [tree, thresholds] = [heldTree(LONG_RANGE), thresholdsNow()]
  if (!tree || !thresholds) return []
  const isNew = (time?: string | null) => serverTime() - Date.parse(time ?? '') < NEW_MS
  const started = activityNow().filter(({ kind, at }) => kind === 'on' && isNew(at))
  const { adsets, ads } = snapshotsOf(tree, heldTree('today'), thresholds)
  return adsets
    .flatMap(({ creatives }) => creatives)
    .filter(({ status, lifetime }) => status === 'ACTIVE' && !isSignificant(lifetime, thresholds))
    .map(({ adId }) => adId)
    .filter((id) => isNew(ads.get(id)?.createdTime) || started.some(({ adId }) => adId === id))
}

/**
 * Remembers which ads run, and which were switched directly at Meta since the last check. `at` is
 * when the account was read: later changes by Autopilot are in the log.
 */
export function rememberManualChanges(at: string) {
  const [long, short, today] = [heldTree(LONG_RANGE), heldTree(), heldTree('today')]
  const statusToday = new Map(today?.ads.map(({ id, status }) => [id, status]))
  // The longer range comes last, so that its figures win.
  const listed = [short, long].flatMap((tree) => tree?.ads ?? [])
  const ads = [...new Map(listed.map((ad) => [ad.id, ad])).values()]
    // The longer range may be an older copy. Today's status is newer, and the proposals use it too.
    .map((ad) => ({ ...ad, status: statusToday.get(ad.id) ?? ad.status }))
    // Any other status comes from the campaign or from Meta, not from a person switching the ad.
    .filter((ad) => switchOf(ad) !== null)
  const before = savedRunning()
  const [ran, rested] = [new Set(before.ads), new Set(before.rested)]
  const delivered = today?.ads.filter(({ metrics }) => metrics.spend > 0) ?? []
  const ranToday = new Set(delivered.map(({ id }) => id))
  const now = sharedNow()
  const midnight = new Date(now.getTime() - hoursIntoDay(now, short?.timeZone) * HOUR).toISOString()
  const switched = lastSwitches()

  const isSwitchedByPeople = (ad: MetaAd) => {
    const own = switched.get(ad.id)
    if (own && own.at >= before.at) return (own.to === 'active') !== isLiveAd(ad)
    // A live ad that was never seen paused may be new, or listed again along with its campaign.
    if (isLiveAd(ad)) return rested.has(ad.id)
    return ran.has(ad.id) || (ranToday.has(ad.id) && !(own && own.at >= midnight))
  }
  /**
   * Whether people have paused all ads that ran in an ad set, or none ran there at the first check.
   */
  const isStopped = (own: readonly MetaAd[]) => {
    if (own.some(isLiveAd)) return false
    const then = own.filter(({ id }) => ran.has(id))
    return then.length > 0 ? then.every(isSwitchedByPeople) : !own.some(({ id }) => rested.has(id))
  }
  const stopped = [...groupBy(ads, ({ adsetId }) => adsetId)].flatMap(([id, own]) =>
    isStopped(own) ? id : [],
  )
  const bestFirst = ads.toSorted((a, b) => b.metrics.purchases - a.metrics.purchases)
  const idsOf = (isMeant: (ad: MetaAd) => boolean) => bestFirst.filter(isMeant).map(({ id }) => id)
  const turnedOn = [...switched].flatMap(([id, own]) =>
    own.to === 'active' && own.at >= before.at ? id : [],
  )
  return saveRunning(
    {
      at,
      ads: idsOf(isLiveAd),
      rested: idsOf((ad) => !isLiveAd(ad) && ad.metrics.spend > 0),
      left: [...stopped, ...idsOf(isSwitchedByPeople)],
    },
    new Set([...turnedOn, ...ads.filter(isLiveAd).map(({ adsetId }) => adsetId)]),
  )
}

/** How and when each ad was last switched by a proposal. */
const lastSwitches = () =>
  new Map(
    storedDoneLogNow()
      .log.toReversed()
      .flatMap(({ at = '', change }) =>
        change?.kind === 'status'
          ? change.steps.map(({ id, to }) => [id, { to, at }] as const)
          : [],
      ),
  )

const STATUS: Readonly<Record<string, string>> = { on: 'active', off: 'paused' }

function switchedByPeople() {
  const switches = activityNow().filter(({ kind }) => kind in STATUS)
  return [...groupBy(switches, ({ adId = '' }) => adId)].flatMap(([adId, [last, ...before]]) => {
    const status = placeOf(adId)?.status.toLowerCase()
    // The status differs from the last switch made here, so it was changed directly at Meta.
    const isOther = last && status !== undefined && status !== STATUS[last.kind]
    // An ad turned on by a card or for the first time may still lose money. Autopilot may pause it.
    const isDecided = last?.kind === 'off' ? last.by !== 'auto' : !last?.by && before.length > 0
    return isOther || isDecided ? adId : []
  })
}

/**
 * Campaigns whose budget was last set by people. The whole campaign counts because its ad sets may
 * share the budget.
 */
function budgetsOfPeople() {
  const budgets = activityNow().filter(({ kind }) => kind === 'budget')
  return [...groupBy(budgets, ({ campaignId }) => campaignId)].flatMap(([campaignId, [last]]) =>
    last?.by === 'auto' ? [] : campaignId,
  )
}

/** Budgets that differ from what a proposal last set, because they have been changed since. */
function budgetsSetAtMeta() {
  const set = storedDoneLogNow().log.flatMap(({ change, undone }) =>
    change?.kind === 'budget' && !undone ? change.steps : [],
  )
  return [...groupBy(set, ({ id }) => id)].flatMap(([id, [last]]) => {
    const now = placeOf(id)?.dailyBudget
    return now != null && now !== last?.to ? id : []
  })
}
