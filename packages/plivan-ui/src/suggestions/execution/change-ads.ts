import { logActivity } from '../../campaigns/entry/activity-log.ts'
import { changeAtMeta } from '../../campaigns/entry/change-at-meta.ts'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { usdShort } from '../../lib/figures.ts'
import { type ChangeStep, type SuggestionChange, stepsOf } from '../engine/change.ts'
import type { DoneBy } from '../marks/done-log.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { reloadProposals, suggestionsTree } from './proposals.ts'

const COPY = SUGGESTIONS_COPY.run

/** The account is no longer as it was when a change was decided. */
class OutdatedError extends Error {
  override readonly name = 'OutdatedError'
}
export const isOutdated = (result: ActionResult) =>
  !result.ok && 'error' in result && result.error instanceof OutdatedError

/** Changes an account step by step, and stops at the first refusal. What was made before it stays. */
export async function runChange(change: SuggestionChange): Promise<ActionResult> {
  for (const step of stepsOf(change)) {
    // oxlint-disable-next-line no-await-in-loop -- Meta takes an account's changes in their order
    const result = await runStep(step)
    if (!result.ok) return result
  }
  return { ok: true }
}

/**
 * Makes one step of a change, while the account still is as it was when the step was decided. When the
 * answer gets lost, the account tells what became of it.
 */
export async function runStep(
  step: ChangeStep,
  send: (step: ChangeStep) => Promise<ActionResult> = sendStep,
): Promise<ActionResult> {
  await reloadProposals()
  if (isMade(step)) return { ok: true }
  if (step.kind !== 'copy' && !isMade({ ...step, to: step.from } as ChangeStep)) {
    const error = new OutdatedError(COPY.changedSince)
    return { ok: false, why: 'refused', message: error.message, error }
  }
  const result = await send(step)
  if (result.ok || result.why !== 'unknown') return result
  await reloadProposals()
  return isMade(step) ? { ok: true } : result
}

async function sendStep(step: ChangeStep): Promise<ActionResult> {
  const { id } = step
  switch (step.kind) {
    case 'status':
      return changeAtMeta(api.meta.setStatus({ id, status: step.to }))
    case 'budget':
      return changeAtMeta(api.meta.setBudget({ id, dailyBudget: step.to }))
    case 'copy': {
      const error = new Error(COPY.copyNeedsTickets)
      return { ok: false, why: 'refused', message: error.message, error }
    }
  }
}

export function isMade(step: ChangeStep) {
  const place = placeOf(step.id)
  if (!place || step.kind === 'copy') return false
  return step.kind === 'status'
    ? place.status.toLowerCase() === step.to
    : place.dailyBudget === step.to
}

/** What an id names in the account, and in which campaign. */
export function placeOf(id: string) {
  const { campaigns = [], adsets = [], ads = [] } = suggestionsTree() ?? {}
  const isNamed = (place: { id: string }) => place.id === id
  const campaign = campaigns.find(isNamed)
  if (campaign) return { ...campaign, kind: 'campaign', campaignId: id } as const
  const adSet = adsets.find(isNamed)
  if (adSet) return { ...adSet, kind: 'adset' } as const
  const ad = ads.find(isNamed)
  return ad && ({ ...ad, kind: 'ad', dailyBudget: null } as const)
}

/** Tells Campaigns what was changed. Never fails. */
export const noteChange = (change: SuggestionChange, by: DoneBy = 'you') => {
  const at = new Date().toISOString()
  return logActivity(
    stepsOf(change).flatMap((step) => {
      const place = placeOf(step.id)
      if (!place || step.kind === 'copy') return []
      const { campaignId, kind } = place
      const who = by === 'auto' && { by }
      return [{ ...wordsOf(step), campaignId, at, ...who, ...(kind === 'ad' && { adId: step.id }) }]
    }),
  )
}

function wordsOf(step: Exclude<ChangeStep, { kind: 'copy' }>) {
  if (step.kind === 'budget') {
    const money = usdShort(step.to, suggestionsTree()?.currency)
    return { kind: 'budget', note: COPY.budget(money) } as const
  }
  return step.to === 'active'
    ? ({ kind: 'on', note: COPY.turnedOn(step.name) } as const)
    : ({ kind: 'off', note: COPY.paused(step.name) } as const)
}
