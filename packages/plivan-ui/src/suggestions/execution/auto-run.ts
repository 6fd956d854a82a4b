import { useProductsStore } from '../../brands/entry/products-store.ts'
import { readActivityAnew } from '../../campaigns/entry/activity-log.ts'
import {
  type ActionNotDone,
  type ActionResult,
  resultOf,
} from '../../core/actions/action-result.ts'
import { objectsOf } from '../engine/change.ts'
import { autonomyModeFor, DRAFT_SUBJECT, isOnlyTold } from '../engine/levels.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import type { DoneBy } from '../marks/done-log.ts'
import { DRAFT_PICK_ID, DRAFT_VIDEOS } from '../marks/picks.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { withMessage } from './carry-out.ts'
import { hasCutOffs, settleCutOffs } from './cut-off.ts'
import { chatPage } from './daily-board.ts'
import { draftNow, executeDraft } from './draft.ts'
import type { createFlowPicks } from './flows.ts'
import { flowSubjectOf, todaysFlowPick } from './flows.ts'
import { changedLately } from './lately.ts'
import { leftToPeople, rememberPeople, rememberRunning } from './left-to-people.ts'
import {
  accountStatus,
  reloadProposals,
  suggestionsAlone,
  suggestionsTreeReady,
} from './proposals.ts'
import { loadRenders, rendersStore } from './renders.ts'
import { levelsNow, readSlotsAnew, storedDoneLogNow } from './slots.ts'

const COPY = SUGGESTIONS_COPY.run

interface AutoRunDeps {
  execute: (rule: SuggestionRule, by: DoneBy) => Promise<ActionResult>
  flowPicks: ReturnType<typeof createFlowPicks> | undefined
  tellFailure: (result: ActionNotDone) => void
}

/** Does by itself what the operator allows, one pass at a time. */
export function createAutoRun({ execute, flowPicks, tellFailure }: AutoRunDeps) {
  let running: Promise<number> | undefined
  /** Another one ends the pass at its next check: the levels have changed, or the user. */
  let allowed = {}

  async function pass() {
    const begun = allowed
    const isOver = () => begun !== allowed
    const read = await resultOf(
      Promise.all([readSlotsAnew('log', 'marks', 'levels'), readActivityAnew()]),
    )
    if (!read.ok) tellFailure(read)
    const mayAct = read.ok && !isOnlyTold(levelsNow())
    if (!read.ok || isOver() || !(mayAct || hasCutOffs())) return 0
    await reloadProposals()
    const isRead = accountStatus() === 'ready'
    if (!isOver() && isRead) await settleCutOffs()
    if (isOver() || !mayAct) return 0
    if (isRead) await rememberPeople()

    let count = 0
    const did = (result: ActionResult, what: string) => {
      if (result.ok) count += 1
      else tellFailure(withMessage(result, (reason) => COPY.notAlone(what, reason)))
    }

    // Each proposal is made of what the ones before have left. No ad changes twice a day.
    const tried = new Set<string>()
    while (!isOver() && suggestionsTreeReady()) {
      const people = leftToPeople()
      const spared = new Set([...people, ...tried, ...changedLately().map(({ id }) => id)])
      const rule = suggestionsAlone(spared).find(
        ({ id, change, subject }) =>
          change.kind !== 'copy' &&
          !storedDoneLogNow().later[id] &&
          autonomyModeFor(levelsNow(), subject) === 'auto',
      )
      if (!rule) break
      // oxlint-disable-next-line no-await-in-loop -- the next one judges by what this one leaves
      const result = await execute(rule, 'auto')
      did(result, rule.view.title)
      // What Meta refuses is left to people, and does not keep the others from their turn.
      if (!result.ok && leftToPeople().size === people.size) {
        for (const id of objectsOf(rule.change)) tried.add(id)
      }
    }
    if (isRead) await rememberRunning()

    const mayDraft =
      accountStatus() === 'ready' && autonomyModeFor(levelsNow(), DRAFT_SUBJECT) === 'auto'
    if (!isOver() && mayDraft) {
      const force = rendersStore.getState().status === 'error'
      await Promise.all([useProductsStore.getState().load(), loadRenders({ force })])
      const log = storedDoneLogNow()
      const { candidate, failure } = draftNow(log)
      if (!isOver() && candidate && !failure && !log.later[DRAFT_PICK_ID]) {
        const { name } = candidate.product
        did(
          await executeDraft(candidate, 'auto', chatPage()),
          SUGGESTIONS_COPY.draft.title(DRAFT_VIDEOS, name),
        )
      }
    }

    if (flowPicks && !isOver()) {
      await resultOf(flowPicks.flows.load())
      const log = storedDoneLogNow()
      const pick = flowPicks.flowNow(log)
      const mayRun =
        pick && !todaysFlowPick(log) && autonomyModeFor(levelsNow(), flowSubjectOf(pick)) === 'auto'
      if (mayRun && !isOver()) {
        did(await flowPicks.executeFlow(pick, 'auto'), SUGGESTIONS_COPY.flow.title(pick.flow.name))
      }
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
