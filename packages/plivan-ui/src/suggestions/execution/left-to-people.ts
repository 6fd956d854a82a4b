import { placeOf } from '../../campaigns/entry/account-steps.ts'
import { activityNow } from '../../campaigns/entry/activity-log.ts'
import { heldTree, LONG_RANGE } from '../../campaigns/entry/meta-tree.ts'
import { groupBy } from '../../lib/group-by.ts'
import { HOUR } from '../../lib/times.ts'
import { hoursIntoDay } from '../engine/real-suggestions.ts'
import { isLiveAd } from '../engine/snapshots.ts'
import { sharedNow } from '../marks/days.ts'
import { standingOf } from '../marks/taken.ts'
import { runningThen, saveRunning, storedDoneLogNow, storedMarksNow } from './slots.ts'

/**
 * The ads, ad sets and campaigns that Autopilot does not touch: somebody paused the ad, turned it on
 * again, took a change back, put it away or set the budget, Meta refused it, or it waits for a press.
 */
export function leftToPeople(): ReadonlySet<string> {
  const waiting = [...storedMarksNow().values()].filter((mark) =>
    ['waiting', 'put away'].includes(standingOf(mark)),
  )
  return new Set([
    ...Object.keys(storedDoneLogNow().skipped),
    ...runningThen().left,
    ...waiting.flatMap(({ objects = [] }) => objects),
    ...switchedByPeople(),
    ...budgetsOfPeople(),
    ...budgetsSetAtMeta(),
  ])
}

/**
 * Remembers which ads run, and which of them somebody has paused at Meta itself since Autopilot last
 * looked. `at` is when the account was read: whatever Autopilot changes from then on stands in the log.
 */
export function rememberPeople(at: string) {
  const [long, short, today] = [heldTree(LONG_RANGE), heldTree(), heldTree('today')]
  const listed = [long, short].flatMap((tree) => tree?.ads ?? [])
  const ads = [...new Map(listed.map((ad) => [ad.id, ad])).values()]
  const before = runningThen()
  const ran = new Set(before.ads)
  const delivered = today?.ads.filter(({ metrics }) => metrics.spend > 0) ?? []
  const ranToday = new Set(delivered.map(({ id }) => id))
  const now = sharedNow()
  const midnight = new Date(now.getTime() - hoursIntoDay(now, short?.timeZone) * HOUR).toISOString()
  const switched = lastSwitches()

  const isPausedByPeople = (id: string) => {
    const own = switched.get(id)
    if (own && own.at >= before.at) return own.to === 'active'
    return ran.has(id) || (ranToday.has(id) && !(own && own.at >= midnight))
  }
  const bestFirst = ads.toSorted((a, b) => b.metrics.purchases - a.metrics.purchases)
  const idsOf = (isMeant: (ad: (typeof ads)[number]) => boolean) =>
    bestFirst.filter(isMeant).map(({ id }) => id)
  return saveRunning({
    at,
    ads: idsOf(isLiveAd),
    left: idsOf((ad) => !isLiveAd(ad) && isPausedByPeople(ad.id)),
  })
}

/** How Autopilot has switched each ad last, and when. */
const lastSwitches = () =>
  new Map(
    storedDoneLogNow()
      .log.toReversed()
      .flatMap(({ by, at = '', change }) =>
        by === 'auto' && change?.kind === 'status'
          ? change.steps.map(({ id, to }) => [id, { to, at }] as const)
          : [],
      ),
  )

const STATUS: Readonly<Record<string, string>> = { on: 'active', off: 'paused' }

function switchedByPeople() {
  const switches = activityNow().filter(({ kind }) => kind in STATUS)
  return [...groupBy(switches, ({ adId = '' }) => adId)].flatMap(([adId, [last, ...before]]) => {
    const status = placeOf(adId)?.status.toLowerCase()
    // Somebody has switched it at Meta itself.
    const isOther = last && status !== undefined && status !== STATUS[last.kind]
    // A new ad that is turned on for the first time may still turn out to lose money.
    const isDecided =
      last?.by !== 'auto' && (last?.kind === 'off' || before.some(({ kind }) => kind === 'off'))
    return isOther || isDecided ? adId : []
  })
}

/** By their campaigns, whose ad sets may share the budget. */
function budgetsOfPeople() {
  const budgets = activityNow().filter(({ kind }) => kind === 'budget')
  return [...groupBy(budgets, ({ campaignId }) => campaignId)].flatMap(([campaignId, [last]]) =>
    last?.by === 'auto' ? [] : campaignId,
  )
}

/** What Autopilot has set last is something else by now, though no page of ours has changed it. */
function budgetsSetAtMeta() {
  const set = storedDoneLogNow().log.flatMap(({ change, undone }) =>
    change?.kind === 'budget' && !undone ? change.steps : [],
  )
  return [...groupBy(set, ({ id }) => id)].flatMap(([id, [last]]) => {
    const now = placeOf(id)?.dailyBudget
    return now != null && now !== last?.to ? id : []
  })
}
