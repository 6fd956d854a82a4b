import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import type { MetaStatus } from '@plivan/contract/records/meta-write.ts'
import { heldTree, LONG_RANGE } from './meta-tree.ts'

interface Named {
  /** The id of an ad, an ad set or a campaign. */
  id: string
  name: string
}

export interface StatusStep extends Named {
  kind: 'status'
  from: MetaStatus
  to: MetaStatus
}

/** Daily amounts in the account's currency. */
export interface BudgetStep extends Named {
  kind: 'budget'
  from: number
  to: number
}

export interface CopyStep extends Named {
  kind: 'copy'
  adsetId: string
  copyName: string
}

/**
 * One change to make in the ad account. A step with a `from` is valid only while the account still
 * has that value.
 */
export type AccountStep = StatusStep | BudgetStep | CopyStep

/** Finds an ad, an ad set or a campaign by its id, with the campaign that it belongs to. */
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

/**
 * Whether a step can still be made, is already done, or no longer fits because the account has
 * changed.
 */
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
    // Meta also has other statuses. An ad in review, for example, may start at any moment, so it
    // still has to be paused.
    const isThere = step.to === 'active' ? status === 'active' : OFF.includes(status)
    return isThere ? 'done' : 'open'
  }
  if (place.dailyBudget === step.to) return 'done'
  return place.dailyBudget === step.from ? 'open' : 'outdated'
}

const OFF = ['paused', 'archived', 'deleted']

/** Returns the step that undoes another one. */
export const inverted = <Step extends { from: unknown; to: unknown }>(step: Step): Step => ({
  ...step,
  from: step.to,
  to: step.from,
})
