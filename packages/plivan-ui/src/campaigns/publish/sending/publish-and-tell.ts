import { create } from 'zustand'
import { track } from '../../../core/analytics/track.ts'
import { api } from '../../../core/api/api.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { campaigns } from '../../entry/campaigns.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import { writeErrorCode } from '../../state/refusals.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import type { Published } from './publish-rows.ts'

const COPY = PUBLISH_COPY.outcome
/** Long enough to read why an ad was refused. */
const TOAST_MS = 6000

/** The outcome of the last attempt to publish in each ad set, for the notice above its list. */
const useResults = create<{ results: ReadonlyMap<string, Published> }>(() => ({
  results: new Map(),
}))
onSignOut(() => useResults.setState(useResults.getInitialState()))

export const usePublishResult = (adSetId: string) =>
  useResults(({ results }) => results.get(adSetId))

function setResult(adSetId: string, result: Published) {
  useResults.setState(({ results }) => ({ results: new Map(results).set(adSetId, result) }))
}

export function closePublishResult(adSetId: string) {
  useResults.setState(({ results }) => ({
    results: new Map([...results].filter(([id]) => id !== adSetId)),
  }))
}

/** Closes the notice about refused ads. Ads that wait for an approval keep waiting. */
export function closePublishProblem(adSetId: string) {
  const result = useResults.getState().results.get(adSetId)
  if (result) setResult(adSetId, { ...result, problem: null })
}

/**
 * Returns the ads that wait for an approval: those of this attempt, and earlier ones that were not
 * part of it.
 */
function heldAfter(adSetId: string, { held }: Published, rowIds: readonly string[] = []) {
  const before = useResults.getState().results.get(adSetId)?.held
  const others = before?.rows.filter(({ id }) => !rowIds.includes(id)) ?? []
  if (!before || others.length === 0) return held
  return { ...(held ?? before), rows: [...others, ...(held?.rows ?? [])] }
}

/**
 * Publishes some rows of an ad set's list and reports the outcome to the operator. Returns whether
 * an ad was created.
 */
export async function publishAndTell(adSet: AdSetView, rowIds: readonly string[]) {
  closePublishProblem(adSet.id)
  try {
    const outcome = await campaigns().publishAll(adSet.id, rowIds)
    if ('ok' in outcome) return false
    track('ad_publish_completed', publishCompleted(rowIds.length, outcome))
    setResult(adSet.id, { ...outcome, held: heldAfter(adSet.id, outcome, rowIds) })
    tell(outcome, adSet.name)
    return outcome.made > 0
  } catch (error) {
    track('ad_publish_completed', { rows_count: rowIds.length, outcome: 'network_error' })
    const problem = { ok: false, why: 'refused', message: errorMessage(error), error } as const
    const outcome = { made: 0, isTrial: false, refused: rowIds.length, problem, held: null }
    setResult(adSet.id, { ...outcome, held: heldAfter(adSet.id, outcome) })
    return false
  }
}

/**
 * Approving the first of several ads approves all of them. An ad whose approval fails here is held
 * again.
 */
export async function publishApproved(adSet: AdSetView, { rows }: NonNullable<Published['held']>) {
  await Promise.allSettled(
    rows
      .slice(1)
      .map(({ hold: { rule, changeHash } }) =>
        api.approvals.approve({ rule, changeHash, summary: adSet.name }),
      ),
  )
  await publishAndTell(
    adSet,
    rows.map(({ id }) => id),
  )
}

function tell({ made, isTrial, refused, problem, held }: Published, adSet: string) {
  const options = { duration: TOAST_MS }
  const done = isTrial ? COPY.trial(made) : COPY.published(made, adSet)
  // The notice above the list may be out of view, so a toast reports the outcome too. Only the
  // notice mentions ads that wait for an approval.
  if (made > 0 && problem) {
    const rest = COPY.notAll(refused, problem.message)
    toast.warning(`${done} ${rest}`, { source: 'ad_publish', error: problem.error })
  } else if (made > 0) toast.success(done, options)
  else if (problem) {
    toast.error(problem.message, { ...options, source: 'ad_publish', error: problem.error })
  } else if (!held) toast(COPY.byOther, options)
}

function publishCompleted(rows: number, { made, isTrial, problem, held }: Published) {
  const unfinished = made > 0 ? 'partial' : 'refused'
  const refusal = held ?? problem
  return {
    rows_count: rows,
    outcome: held ? 'held' : problem ? unfinished : 'ok',
    hold_rule: held?.hold.rule,
    error_code: refusal ? writeErrorCode(refusal) : undefined,
    dry_run: isTrial || undefined,
  }
}
