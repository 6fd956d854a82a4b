import { placeOf } from '../../campaigns/entry/account-steps.ts'
import { activityNow } from '../../campaigns/entry/activity-log.ts'
import { heldTree } from '../../campaigns/entry/meta-tree.ts'
import { groupBy } from '../../lib/group-by.ts'
import { isLiveAd } from '../engine/snapshots.ts'
import { isOnDay, todayIso } from '../marks/days.ts'
import { leftAlone } from '../marks/done-log.ts'
import { standingOf } from '../marks/taken.ts'
import { runningThen, saveLog, saveRunning, storedDoneLogNow, storedMarksNow } from './slots.ts'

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
    ...waiting.flatMap(({ objects = [] }) => objects),
    ...switchedByPeople(),
    ...budgetsOfPeople(),
    ...budgetsSetAtMeta(),
  ])
}

/**
 * Remembers which ads somebody has paused at Meta itself: they have run today, or when Autopilot last
 * looked, are paused by now, and Autopilot has not done it.
 */
export async function rememberPeople() {
  const { at, ads: ran } = runningThen()
  const delivered = heldTree('today')?.ads.filter(({ metrics }) => metrics.spend > 0) ?? []
  const lately = new Set([...ran, ...delivered.map(({ id }) => id)])
  const own = new Set(
    storedDoneLogNow().log.flatMap(({ by, at: then = '', change }) =>
      by === 'auto' && (then >= at || isOnDay(then, todayIso()))
        ? (change?.steps ?? []).map(({ id }) => id)
        : [],
    ),
  )
  const paused = (heldTree()?.ads ?? []).flatMap((ad) =>
    !isLiveAd(ad) && lately.has(ad.id) && !own.has(ad.id) ? ad.id : [],
  )
  const { skipped } = storedDoneLogNow()
  if (paused.some((id) => !skipped[id])) await saveLog((log) => leftAlone(log, paused))
}

/** For the next time. Never fails. */
export async function rememberRunning() {
  const ads = (heldTree()?.ads ?? []).filter(isLiveAd).map(({ id }) => id)
  await saveRunning({ at: new Date().toISOString(), ads })
}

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
