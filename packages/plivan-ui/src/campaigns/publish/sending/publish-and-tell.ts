import { create } from 'zustand'
import { errorCodeOf, track } from '../../../core/analytics/track.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import type { AdSetView } from '../../state/campaigns-data.ts'
import { listNow } from '../list/publish-list.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { type Published, publishRows } from './publish-rows.ts'

const COPY = PUBLISH_COPY.outcome
/** Long enough to read why something was refused. */
const TOAST_MS = 6000

interface PublishResult extends Published {
  /** The rows that were to be published; all of them when left out. */
  rowIds?: readonly string[] | undefined
}

/** What the last press in each ad set came to, for the notice above its list. */
const useResults = create<{ results: ReadonlyMap<string, PublishResult> }>(() => ({
  results: new Map(),
}))
onSignOut(() => useResults.setState(useResults.getInitialState()))

export const usePublishResult = (adSetId: string) =>
  useResults(({ results }) => results.get(adSetId))

function setResult(adSetId: string, result: PublishResult) {
  useResults.setState(({ results }) => ({ results: new Map(results).set(adSetId, result) }))
}

export function closePublishResult(adSetId: string) {
  useResults.setState(({ results }) => ({
    results: new Map([...results].filter(([id]) => id !== adSetId)),
  }))
}

/**
 * Publishes the list of an ad set, or some of its rows, and tells the operator what came of it.
 * Returns whether an ad was made.
 */
export async function publishAndTell(adSet: AdSetView, rowIds?: readonly string[]) {
  const count = rowIds?.length ?? listNow(adSet.id).length
  closePublishResult(adSet.id)
  try {
    const outcome = await publishRows(adSet, rowIds)
    if ('ok' in outcome) return false
    track('ad_publish_completed', completed(count, outcome))
    setResult(adSet.id, { ...outcome, rowIds })
    tell(outcome, adSet.name)
    return outcome.made > 0
  } catch (error) {
    track('ad_publish_completed', { rows_count: count, outcome: 'network_error' })
    const problem = { ok: false, why: 'refused', message: errorMessage(error), error } as const
    setResult(adSet.id, { made: 0, isTrial: false, refused: count, problem, rowIds })
    return false
  }
}

function tell({ made, isTrial, problem }: Published, adSet: string) {
  const options = { duration: TOAST_MS }
  if (made > 0) toast.success(isTrial ? COPY.trial(made) : COPY.published(made, adSet), options)
  else if (!problem) toast(COPY.byOther, options)
  // The notice above the list may be out of sight. A held ad is told there alone.
  else if (problem.why !== 'held') {
    toast.error(problem.message, { ...options, source: 'ad_publish', error: problem.error })
  }
}

function completed(rows: number, { made, isTrial, problem }: Published) {
  const hold = problem?.why === 'held' ? problem.hold : undefined
  const unfinished = made > 0 ? 'partial' : 'refused'
  return {
    rows_count: rows,
    outcome: hold ? 'held' : problem ? unfinished : 'ok',
    hold_rule: hold?.rule,
    error_code: problem
      ? (problem.why !== 'held' && errorCodeOf(problem.error)) || 'UNKNOWN'
      : undefined,
    dry_run: isTrial || undefined,
  }
}
