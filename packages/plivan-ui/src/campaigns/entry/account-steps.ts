import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import type { MetaStatus } from '@plivan/contract/records/meta-write.ts'
import { heldTree, LONG_RANGE } from './meta-tree.ts'

interface Named {
  /** The ad, ad set or campaign. */
  id: string
  name: string
}

export interface StatusStep extends Named {
  kind: 'status'
  from: MetaStatus
  to: MetaStatus
}

/** Money a day, in the account's currency. */
export interface BudgetStep extends Named {
  kind: 'budget'
  from: number
  to: number
}

export interface CopyStep extends Named {
  kind: 'copy'
  adsetId: string
  /** What the new ad is called. */
  copyName: string
}

/** One thing to change in the ad account. It holds only while the account is as it was `from`. */
export type AccountStep = StatusStep | BudgetStep | CopyStep

/** What an id names in the account, and in which campaign. */
export const placeOf = (id: string, tree?: MetaTree) =>
  tree ? placeIn(tree, id) : (placeIn(heldTree(), id) ?? placeIn(heldTree(LONG_RANGE), id))

function placeIn(tree: MetaTree | undefined, id: string) {
  const { campaigns = [], adsets = [], ads = [] } = tree ?? {}
  const isNamed = (place: { id: string }) => place.id === id
  const campaign = campaigns.find(isNamed)
  if (campaign) return { ...campaign, kind: 'campaign', campaignId: id } as const
  const adSet = adsets.find(isNamed)
  if (adSet) return { ...adSet, kind: 'adset' } as const
  const ad = ads.find(isNamed)
  return ad && ({ ...ad, kind: 'ad', dailyBudget: null } as const)
}

/** Whether a step can still be made, is done already, or no longer fits what others have changed. */
export function standingOf(step: AccountStep, tree?: MetaTree): 'open' | 'done' | 'outdated' {
  const place = placeOf(step.id, tree)
  if (!place) return 'outdated'
  if (step.kind === 'copy') {
    const isCopy = (tree ?? heldTree())?.ads.some(
      ({ name, adsetId }) => name === step.copyName && adsetId === step.adsetId,
    )
    return isCopy ? 'done' : 'open'
  }
  if (step.kind === 'status') {
    const status = place.status.toLowerCase()
    // Meta has more words. What it is still looking at may run at any moment, so that a pause is sent.
    const isThere = step.to === 'active' ? status === 'active' : OFF.includes(status)
    return isThere ? 'done' : 'open'
  }
  if (place.dailyBudget === step.to) return 'done'
  return place.dailyBudget === step.from ? 'open' : 'outdated'
}

const OFF = ['paused', 'archived', 'deleted']

/** The step that takes another one back. */
export const inverted = <Step extends { from: unknown; to: unknown }>(step: Step): Step => ({
  ...step,
  from: step.to,
  to: step.from,
})
