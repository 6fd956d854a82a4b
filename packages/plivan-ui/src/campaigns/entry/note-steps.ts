import { timeStamp } from '../../core/transport/server-clock.ts'
import { usdShort } from '../../lib/figures.ts'
import { OPERATIONS_COPY } from '../operations/operations-copy.ts'
import { publishedOf } from '../publish/sending/recent-batches.ts'
import { listedAd } from '../state/ad-set-range.ts'
import type { ActivityEntry } from '../state/campaigns-state.ts'
import { switchKey, useOwnSwitches } from '../state/own-switches.ts'
import { type AccountStep, placeOf } from './account-steps.ts'
import { logActivity } from './activity-log.ts'
import { heldTree } from './meta-tree.ts'

const COPY = OPERATIONS_COPY

interface Deed {
  by?: ActivityEntry['by']
  /**
   * The time of the change. Changes made in several parts pass the time of the first part, so that
   * all parts share one log entry.
   */
  at?: string
}

/** Logs what was changed at Meta and who decided it, for Campaigns and Autopilot. Never rejects. */
export async function noteSteps(made: readonly AccountStep[], { by, at = timeStamp() }: Deed = {}) {
  const noted = made.flatMap((step): ActivityEntry[] => {
    // The account may not list a new ad yet.
    const place = placeOf(step.id) ?? listedAd(step.id) ?? publishedOf(step.id)?.batch
    const campaignId = place?.campaignId
    if (!campaignId || step.kind === 'copy') return []
    const deed = { campaignId, at, ...(by && { by }) }
    if (step.kind === 'budget') {
      const budget = usdShort(budgetAfter(campaignId, made), heldTree()?.currency)
      return [{ ...deed, kind: 'budget', note: COPY.budget.logged(budget) }]
    }
    const isOn = step.to === 'active'
    const note = isOn ? COPY.switch.loggedOn(step.name) : COPY.switch.loggedOff(step.name)
    return [{ ...deed, kind: isOn ? 'on' : 'off', adId: step.id, note }]
  })
  // A budget that several ad sets share gets a single entry.
  const entries = [
    ...new Map(noted.map((entry) => [`${entry.campaignId} ${switchKey(entry)}`, entry])).values(),
  ]
  if (by !== 'auto') {
    const own = entries.map(switchKey)
    useOwnSwitches.setState(({ keys }) => ({ keys: new Set([...keys, ...own]) }))
  }
  await logActivity(entries)
}

/** Returns the campaign's daily budget after these steps. */
function budgetAfter(campaignId: string, made: readonly AccountStep[]) {
  const { campaigns = [], adsets = [] } = heldTree() ?? {}
  const amounts = new Map(
    made.flatMap((step) => (step.kind === 'budget' ? [[step.id, step.to] as const] : [])),
  )
  const campaign = campaigns.find(({ id }) => id === campaignId)
  const holders = campaign?.dailyBudget
    ? [campaign]
    : adsets.filter((adSet) => adSet.campaignId === campaignId)
  return holders.reduce(
    (sum, { id, dailyBudget }) => sum + (amounts.get(id) ?? dailyBudget ?? 0),
    0,
  )
}
