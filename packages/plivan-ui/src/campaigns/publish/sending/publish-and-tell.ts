import { create } from 'zustand'
import { track } from '../../../core/analytics/track.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { campaigns } from '../../entry/campaigns.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import { writeErrorCode } from '../../state/refusals.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import type { Published } from './publish-rows.ts'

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
  const { pending } = campaigns().getSnapshot()
  const count = rowIds?.length ?? pending.filter(({ adsetId }) => adsetId === adSet.id).length
  closePublishResult(adSet.id)
  try {
    const outcome = await campaigns().publishAll(adSet.id, rowIds)
    if ('ok' in outcome) return false
    track('ad_publish_completed', publishCompleted(count, outcome))
    setResult(adSet.id, { ...outcome, rowIds })
    tell(outcome, adSet.name)
    return outcome.made > 0
  } catch (error) {
    track('ad_publish_completed', { rows_count: count, outcome: 'network_error' })
    const problem = { ok: false, why: 'refused', message: errorMessage(error), error } as const
    setResult(adSet.id, { made: 0, isTrial: false, refused: count, problem, held: null, rowIds })
    return false
  }
}

function tell({ made, isTrial, problem, held }: Published, adSet: string) {
  const options = { duration: TOAST_MS }
  if (made > 0) toast.success(isTrial ? COPY.trial(made) : COPY.published(made, adSet), options)
  // The notice above the list may be out of sight. A held ad is told there alone.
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
