import { useProductsStore } from '../../brands/entry/products-store.ts'
import {
  type ActionNotDone,
  type ActionResult,
  resultOf,
} from '../../core/actions/action-result.ts'
import { objectsOf } from '../engine/change.ts'
import { autonomyModeFor, DRAFT_SUBJECT } from '../engine/levels.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import type { DoneBy, DoneLogState } from '../marks/done-log.ts'
import { DRAFT_PICK_ID } from '../marks/picks.ts'
import { chatPage, visible } from './daily-board.ts'
import { draftNow, executeDraft } from './draft.ts'
import type { createFlowPicks } from './flows.ts'
import { flowSubjectOf, todaysFlowPick } from './flows.ts'
import { currentSuggestions, reloadProposals, suggestionsTreeReady } from './proposals.ts'
import { loadRenders, rendersStore } from './renders.ts'
import { levelsNow, readSlotsAnew, storedDoneLogNow } from './slots.ts'

interface AutoRunDeps {
  execute: (rule: SuggestionRule, by: DoneBy) => Promise<ActionResult>
  flowPicks: ReturnType<typeof createFlowPicks> | undefined
  tellFailure: (result: ActionNotDone) => void
}

/**
 * Whether the log tells that this was changed before. When it is proposed again, somebody has turned
 * it round, by "Undo" or by hand. Then only a person changes it once more.
 */
const changedBefore = ({ log }: Pick<DoneLogState, 'log'>, rule: SuggestionRule) => {
  const objects = objectsOf(rule.change)
  return log.some(
    (entry) =>
      entry.rule === rule.id &&
      entry.change !== null &&
      objectsOf(entry.change).some((id) => objects.includes(id)),
  )
}

/** Does by itself what the operator allows, one pass at a time. */
export function createAutoRun({ execute, flowPicks, tellFailure }: AutoRunDeps) {
  let running: Promise<number> | undefined
  /** Another one ends the pass at its next check: the levels have changed, or the user. */
  let allowed = {}

  async function pass() {
    const begun = allowed
    const isOver = () => begun !== allowed
    const read = await resultOf(readSlotsAnew('log', 'marks', 'levels'))
    await reloadProposals()
    if (!read.ok) tellFailure(read)
    if (!read.ok || isOver()) return 0

    let count = 0
    const did = (result: ActionResult) => {
      if (result.ok) count += 1
      else tellFailure(result)
    }

    const { rules } = visible(storedDoneLogNow(), undefined)
    for (const { id } of suggestionsTreeReady() ? rules : []) {
      if (isOver()) return count
      // What was changed before it may have changed this one.
      const rule = currentSuggestions().find((proposal) => proposal.id === id)
      const mayRun =
        rule &&
        autonomyModeFor(levelsNow(), rule.subject) === 'auto' &&
        !changedBefore(storedDoneLogNow(), rule)
      // oxlint-disable-next-line no-await-in-loop -- the next one judges by what this one leaves
      if (mayRun) did(await execute(rule, 'auto'))
    }

    if (!isOver() && autonomyModeFor(levelsNow(), DRAFT_SUBJECT) === 'auto') {
      const force = rendersStore.getState().status === 'error'
      await Promise.all([useProductsStore.getState().load(), loadRenders({ force })])
      const log = storedDoneLogNow()
      const { candidate } = draftNow(log)
      if (!isOver() && candidate && !log.later[DRAFT_PICK_ID]) {
        did(await executeDraft(candidate, 'auto', chatPage()))
      }
    }

    if (flowPicks && !isOver()) {
      await resultOf(flowPicks.flows.load())
      const log = storedDoneLogNow()
      const pick = flowPicks.flowNow(log)
      const mayRun =
        pick && !todaysFlowPick(log) && autonomyModeFor(levelsNow(), flowSubjectOf(pick)) === 'auto'
      if (mayRun && !isOver()) did(await flowPicks.executeFlow(pick, 'auto'))
    }
    return count
  }

  return {
    run() {
      if (running) return running
      const begun = pass().finally(() => {
        if (running === begun) running = undefined
      })
      running = begun
      return begun
    },
    stop() {
      allowed = {}
      running = undefined
    },
  }
}
