import { useProductsStore } from '../../brands/entry/products-store.ts'
import { readActivityAnew } from '../../campaigns/entry/activity-log.ts'
import {
  type ActionNotDone,
  type ActionResult,
  resultOf,
} from '../../core/actions/action-result.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { objectsOf } from '../engine/change.ts'
import { autonomyModeFor, DRAFT_SUBJECT, onlySuggests } from '../engine/levels.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import { DRAFT_VIDEOS } from '../marks/picks.ts'
import { hasRunningChange } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { withMessage } from './carry-out.ts'
import { hasCutOffs, settleCutOffs } from './cut-off.ts'
import { chatPage } from './daily-board.ts'
import {
  draftNow,
  executeDraft,
  productsWithoutPhoto,
  areDraftsPaused,
  stoppedProducts,
} from './draft.ts'
import { execute } from './execute.ts'
import type { createFlowPicks } from './flows.ts'
import { flowSubjectOf, todaysFlowPick } from './flows.ts'
import { leftToPeople, newAds, rememberManualChanges } from './left-to-people.ts'
import {
  accountStatus,
  reloadProposals,
  autopilotSuggestions,
  suggestionsTreeReady,
} from './proposals.ts'
import { recentSteps } from './recent-steps.ts'
import { loadRenders, orderedByTeam, rendersStore } from './renders.ts'
import { canBePaid, isStillWanted, lacksCredits, lastDraft, resumeDraft } from './resume-draft.ts'
import { levelsNow, readSlotsAnew, storedDoneLogNow, storedMarksNow } from './slots.ts'

const COPY = SUGGESTIONS_COPY

interface AutoRunDeps {
  flowPicks: ReturnType<typeof createFlowPicks> | undefined
  tellFailure: (result: ActionNotDone, isUnread?: boolean) => void
}

/** Takes the actions that need no approval, one pass at a time. */
export function createAutoRun({ flowPicks, tellFailure }: AutoRunDeps) {
  let running: Promise<number> | undefined
  /** Replaced when the levels or the user change, which ends the running pass at its next check. */
  let allowed = {}

  async function pass() {
    const begun = allowed
    const isOver = () => begun !== allowed
    let count = 0
    const did = (result: ActionResult, what: string) => {
      if (result.ok) count += 1
      else tellFailure(withMessage(result, (reason) => COPY.run.notAlone(what, reason)))
    }

    if (!(await readAnew()) || isOver()) return 0
    const mayAct = !onlySuggests(levelsNow())
    if (hasRunningChange(storedMarksNow()) || !(mayAct || hasCutOffs())) return 0
    const at = timeStamp()
    // The prices of the products tell what an ad may spend.
    await Promise.all([reloadProposals(), useProductsStore.getState().refresh()])
    const isRead = accountStatus() === 'ready'
    if (isRead && !isOver()) await settleCutOffs()
    if (!mayAct || isOver()) return 0
    if (isRead) await changeAds(at, isOver, did)
    if (!isOver() && accountStatus() === 'ready') await draft(isOver, did)
    if (!isOver()) await turnFlowOn(isOver, did)
    return count
  }

  async function readAnew() {
    const read = await resultOf(
      Promise.all([readSlotsAnew('log', 'marks', 'levels', 'running'), readActivityAnew()]),
    )
    if (!read.ok) tellFailure(read, true)
    return read.ok
  }

  /**
   * Carries out the proposals one by one and judges the account again after each. No ad is changed
   * twice a day. `readAt` is when the account was read; people may change it between two proposals.
   */
  async function changeAds(readAt: string, isOver: () => boolean, did: Did) {
    const tried = new Set<string>()
    let at = readAt
    /* oxlint-disable no-await-in-loop -- each proposal depends on the outcome of the one before */
    while (suggestionsTreeReady() && (await readAnew()) && !isOver()) {
      // Another change is running. Its window continues with the rest, or this window checks again
      // soon.
      if (hasRunningChange(storedMarksNow()) || !(await rememberManualChanges(at)).ok) return
      const people = leftToPeople()
      const changed = recentSteps().map(({ id }) => id)
      const spared = new Set([...people, ...newAds(), ...tried, ...changed])
      const rule = autopilotSuggestions(spared).find(mayRunAlone)
      if (!rule) return
      at = timeStamp()
      const result = await execute(rule, 'auto')
      did(result, rule.view.title)
      // Refused changes are left to people and must not hold up the other ads.
      const left = result.ok ? [] : [...leftToPeople()].filter((id) => !people.has(id))
      for (const id of left.length > 0 ? left : objectsOf(rule.change)) tried.add(id)
    }
    /* oxlint-enable no-await-in-loop */
  }

  async function turnFlowOn(isOver: () => boolean, did: Did) {
    if (!flowPicks) return
    await resultOf(flowPicks.flows.load())
    const log = storedDoneLogNow()
    const pick = flowPicks.flowNow(log)
    const mayRun =
      pick && !todaysFlowPick(log) && autonomyModeFor(levelsNow(), flowSubjectOf(pick)) === 'auto'
    if (mayRun && !isOver()) {
      did(await flowPicks.executeFlow(pick, 'auto'), COPY.flow.title(pick.flow.name))
    }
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

type Did = (result: ActionResult, what: string) => void

const mayRunAlone = ({ id, change, subject }: SuggestionRule) =>
  change.kind !== 'copy' &&
  !storedDoneLogNow().later[id] &&
  autonomyModeFor(levelsNow(), subject) === 'auto'

async function draft(isOver: () => boolean, did: Did) {
  if (autonomyModeFor(levelsNow(), DRAFT_SUBJECT) !== 'auto') return
  if (areDraftsPaused(storedDoneLogNow())) return
  await Promise.all([
    useProductsStore.getState().load({ force: true }),
    loadRenders({ force: true }),
  ])
  const log = storedDoneLogNow()
  // After a failed read, the stores keep their old contents, which may be outdated.
  const isOld = [rendersStore, useProductsStore].some((store) => store.getState().error !== null)
  if (isOld || isOver() || areDraftsPaused(log)) return
  const read = await resultOf(lastDraft(log))
  if (!read.ok || isOver()) return
  const last = read.value
  if (last === 'put away') return
  const title = (product: string) => COPY.draft.title(DRAFT_VIDEOS, product)
  const isShort = last && lacksCredits(last)
  // Without enough credits, another draft would fail as well.
  if (isShort && !(await canBePaid(last))) return
  // The board includes videos that members have just ordered.
  if (!usePlivan.getState().boardLoaded) await usePlivan.getState().loadBoard()
  if (!usePlivan.getState().boardLoaded || isOver()) return
  const isWaiting = isShort && isStillWanted(last)
  const left = [...stoppedProducts(), ...productsWithoutPhoto()]
  const { candidate: offered, failure } = draftNow(log, new Set(left))
  if (!isWaiting && (!offered || failure)) return
  const ordered = await resultOf(orderedByTeam(useProductsStore.getState().real))
  if (!ordered.ok || isOver()) return
  const spared = new Set([...left, ...ordered.value])
  if (isWaiting && !spared.has(last.draft.product)) {
    return did(await resumeDraft(last, chatPage()), title(last.draft.productName))
  }
  const { candidate } = draftNow(log, spared)
  if (!candidate || failure) return
  did(await executeDraft(candidate, 'auto', chatPage()), title(candidate.product.name))
}
