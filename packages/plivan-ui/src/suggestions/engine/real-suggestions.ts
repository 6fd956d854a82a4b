import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import type { EngineOptions, EvaluatedAction, TreeEvaluation } from './card-parts.ts'
import { judgeAdSet } from './judge-ad-set.ts'
import { snapshotsOf } from './snapshots.ts'
import { suggestBudget } from './suggest-budget.ts'
import { suggestDuplicate } from './suggest-duplicate.ts'
import { suggestLeak } from './suggest-leak.ts'
import { suggestTrim } from './suggest-trim.ts'
import { suggestWin } from './suggest-win.ts'
import type { SuggestionRule } from './suggestion.ts'
import { THRESHOLDS } from './thresholds.ts'

/** Proposals for the account's ads, at most one of each kind. */
export function realSuggestions(
  tree: MetaTree | undefined,
  options: EngineOptions = {},
): SuggestionRule[] {
  if (!tree) return []
  const evaluation = evaluateTree(tree, options)
  return [suggestLeak, suggestWin, suggestDuplicate, suggestBudget, suggestTrim].flatMap(
    (suggest) => suggest(evaluation, tree, options) ?? [],
  )
}

export function evaluateTree(tree: MetaTree, options: EngineOptions = {}): TreeEvaluation {
  const { thresholds = THRESHOLDS, today, now = new Date() } = options
  const { spared = new Set(), early = new Set(), turnedOn = new Set() } = options
  const { adsets, ads, notes } = snapshotsOf(tree, today, thresholds)
  const context = {
    currency: tree.currency,
    spared,
    early,
    turnedOn,
    // Zero rules out an emergency: without today's figures, there may have been sales.
    hoursIntoToday: today ? hoursIntoDay(now, tree.timeZone) : 0,
  }
  const actions = adsets.flatMap((adset) =>
    judgeAdSet(adset, thresholds, context).map((action): EvaluatedAction => ({
      ...action,
      ad: 'creative' in action ? (ads.get(action.creative.adId) ?? null) : null,
    })),
  )
  return { actions, adsets, notes }
}

/** Hours since midnight in a time zone. An unknown time zone counts as UTC. */
export function hoursIntoDay(now: Date, timeZone?: string) {
  try {
    const parts = new Intl.DateTimeFormat('en-US', {
      timeZone,
      hour: 'numeric',
      minute: 'numeric',
      hourCycle: 'h23',
    }).formatToParts(now)
    const partOf = (type: string) => Number(parts.find((part) => part.type === type)?.value)
    return (partOf('hour') % 24) + partOf('minute') / 60
  } catch {
    return now.getUTCHours() + now.getUTCMinutes() / 60
  }
}
