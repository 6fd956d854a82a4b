import { placeOf } from '../../campaigns/entry/account-steps.ts'
import { activityNow } from '../../campaigns/entry/activity-log.ts'
import { groupBy } from '../../lib/group-by.ts'
import { standingOf } from '../marks/taken.ts'
import { storedDoneLogNow, storedMarksNow } from './slots.ts'

/**
 * The ads, ad sets and campaigns that Autopilot does not touch: somebody paused the ad, turned it on
 * again, took a change back or set the budget, Meta refused a change, or one waits for a press.
 */
export function leftToPeople(): ReadonlySet<string> {
  const waiting = [...storedMarksNow().values()].filter((mark) => standingOf(mark) === 'waiting')
  return new Set([
    ...Object.keys(storedDoneLogNow().skipped),
    ...waiting.flatMap(({ objects = [] }) => objects),
    ...switchedByPeople(),
    ...budgetsOfPeople(),
    ...budgetsSetAtMeta(),
  ])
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
