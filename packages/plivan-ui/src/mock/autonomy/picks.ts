import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { findFlow, isFlowLive } from '../../flows/entry/snapshot.ts'
import {
  autonomyLevelFor,
  autonomyModeFor,
  type AutonomySubject,
} from '../../suggestions/engine/levels.ts'
import type { StartOutcome } from '../../suggestions/execution/autonomy-adapter.ts'
import { noteFor } from '../../suggestions/execution/notes.ts'
import type { DoneBy, DoneLogState } from '../../suggestions/marks/done-log.ts'
import { entryOf } from '../../suggestions/marks/entries.ts'
import { campaignShowsCreative } from '../campaigns/about-ads.ts'
import { campaignById, useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { attach } from '../campaigns/publishing.ts'
import { setBudget } from '../campaigns/set-budget.ts'
import { turnOn } from '../retargeting/flow-changes.ts'
import { useRetargetingStore } from '../retargeting/retargeting-store.ts'
import { useSaleStore } from '../settings/sale.ts'
import { mockDaily, type MockDailyItem } from './daily-items.ts'
import { type DailyContext, receiptOf } from './daily-words.ts'
import {
  isPutOff,
  logDone,
  tickOff,
  undo,
  useAutonomyStore,
  useDoneLogStore,
} from './done-log-store.ts'
import { draftCreatives } from './drafts.ts'

export const dailyContext = (): DailyContext => ({
  campaigns: useCampaignsStore.getState(),
  retargeting: useRetargetingStore.getState(),
  sale: useSaleStore.getState().sale,
})

/** The picks to show: those that can be done today, and those that are already done. */
export const visibleDaily = (log: Pick<DoneLogState, 'done' | 'later'>) =>
  mockDaily.filter((item) => log.done[item.id] || (!isPutOff(log, item.id) && isDue(item)))

/** Whether the pick still has something to change. The operator may have changed it elsewhere. */
function isDue(item: MockDailyItem) {
  const account = useCampaignsStore.getState()
  switch (item.kind) {
    case 'budget':
      return (campaignById(account, item.campaignId)?.budget ?? item.to) < item.to
    case 'campaign':
      return !campaignShowsCreative(account, item.campaignId, item.creativeId)
    case 'flow': {
      const flows = useRetargetingStore.getState()
      const flow = findFlow(flows, item.flow)
      return FEATURE_LATER.retargeting && flow !== undefined && !isFlowLive(flows, flow)
    }
    case 'video':
    case 'image':
      return true
  }
}

/** Finds a visible pick that is not done yet. */
function openPick(id: string) {
  const log = useDoneLogStore.getState()
  return log.done[id] ? undefined : visibleDaily(log).find((item) => item.id === id)
}

/** The properties of a pick on which its autonomy level depends. */
export function subjectOf(item: MockDailyItem): AutonomySubject {
  switch (item.kind) {
    case 'budget':
      return { kind: 'budget', to: item.to }
    case 'campaign': {
      const campaign = campaignById(useCampaignsStore.getState(), item.campaignId)
      return { kind: 'campaign', on: true, creative: true, daily: campaign?.budget ?? 0 }
    }
    case 'flow':
      return { kind: 'flow', discount: item.discount }
    case 'video':
    case 'image':
      return { kind: item.kind }
  }
}

/** Handles a click on a card's button. */
export function start(id: string): StartOutcome {
  const { own, done } = useDoneLogStore.getState()
  if (own.some((task) => task.id === id)) {
    return done[id] ? { kind: 'none' } : { kind: 'done', result: tickOff(id) }
  }
  const item = openPick(id)
  if (!item) return { kind: 'none' }
  switch (item.kind) {
    case 'budget':
      return { kind: 'review', receipt: receiptOf(item, dailyContext()) }
    case 'flow':
      return { kind: 'done', result: approve(id) }
    case 'campaign': {
      const { mission, creativeId, campaignId, title } = item
      return { kind: 'mission', mission, context: { creativeId, campaignId, title } }
    }
    case 'video':
    case 'image':
      return { kind: 'generate', words: item.title }
  }
}

/** Carries out a pick that the operator has approved. */
export function approve(id: string): ActionResult {
  const item = openPick(id)
  return item ? carryOut(item, 'you') : NOTHING
}

/** Carries out the picks that the autonomy levels allow without asking. Returns their number. */
export function autoRun() {
  const { levels } = useAutonomyStore.getState()
  const { skipped } = useDoneLogStore.getState()
  const ran = mockDaily.filter(
    (item) =>
      openPick(item.id) &&
      !skipped[item.id] &&
      autonomyModeFor(levels, subjectOf(item)) === 'auto' &&
      carryOut(item, 'auto').ok,
  )
  return ran.length
}

function carryOut(item: MockDailyItem, by: DoneBy): ActionResult {
  // Built before the change, because the receipt describes the shop's previous state.
  const receipt = receiptOf(item, dailyContext())
  const level = autonomyLevelFor(useAutonomyStore.getState().levels, subjectOf(item))
  const result = change(item, by)
  if (!result.ok) return result
  const { kind, id: rule } = item
  const entry = entryOf({ rule, kind, by, note: noteFor(by, level), receipt, now: new Date() })
  logDone(entry, result.undo ?? (async () => NOTHING))
  return { ...result, undo: () => undo(rule) }
}

function change(item: MockDailyItem, by: DoneBy): ActionResult {
  switch (item.kind) {
    case 'budget':
      return setBudget(item.campaignId, item.to)
    case 'campaign':
      return attach(item.creativeId, item.campaignId)
    case 'flow':
      return turnOn(item.flow, true)
    case 'video':
    case 'image':
      return draft(item, by)
  }
}

function draft(item: Extract<MockDailyItem, { kind: 'video' | 'image' }>, by: DoneBy) {
  const drafts = draftCreatives(item, by)
  useDoneLogStore.setState(({ drafted }) => ({ drafted: [...drafts, ...drafted] }))
  return {
    ok: true,
    message: receiptOf(item, dailyContext()).title,
    async undo() {
      useDoneLogStore.setState(({ drafted }) => ({
        drafted: drafted.filter((one) => !drafts.includes(one)),
      }))
      return { ok: true }
    },
  } satisfies ActionResult
}
