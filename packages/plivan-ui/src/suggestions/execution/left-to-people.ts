import { activityNow } from '../../campaigns/entry/activity-log.ts'
import { standingOf } from '../marks/taken.ts'
import { placeOf } from './change-ads.ts'
import { suggestionsTree } from './proposals.ts'
import { storedMarksNow } from './slots.ts'

/**
 * Ads and ad sets that only a person changes: somebody paused the ad, turned it on again or set the
 * budget, or Meta refused a change that now waits for a press.
 */
export function leftToPeople(): ReadonlySet<string> {
  const activity = activityNow()
  const decided = [...new Set(activity.flatMap(({ adId }) => adId ?? []))].filter((adId) => {
    const [last, ...before] = activity.filter(
      (entry) => entry.adId === adId && (entry.kind === 'on' || entry.kind === 'off'),
    )
    if (!last) return false
    // Turned round at Meta itself.
    if (last.by === 'auto') return placeOf(adId)?.status.toLowerCase() !== STATUS[last.kind]
    return last.kind === 'off' || before.some(({ kind }) => kind === 'off')
  })
  const changed = activity.filter(({ kind }) => kind === 'budget')
  const budgets = [...new Set(changed.map(({ campaignId }) => campaignId))].filter(
    (id) => changed.find(({ campaignId }) => campaignId === id)?.by !== 'auto',
  )
  const adSets = (suggestionsTree()?.adsets ?? []).filter(({ campaignId }) =>
    budgets.includes(campaignId),
  )
  const waiting = [...storedMarksNow().values()].filter((mark) => standingOf(mark) === 'waiting')
  return new Set([
    ...decided,
    ...adSets.map(({ id }) => id),
    ...waiting.flatMap(({ objects = [] }) => objects),
  ])
}

const STATUS: Readonly<Record<string, string>> = { on: 'active', off: 'paused' }
