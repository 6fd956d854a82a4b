import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { derive } from '../../core/adapters/derive.ts'
import type { Adapters } from '../../core/adapters/registry.ts'
import { type AutonomyLevels, autonomyLabel } from '../../suggestions/engine/levels.ts'
import { doneLogMeta } from '../../suggestions/execution/autonomy-adapter.ts'
import { ownItem } from '../../suggestions/execution/daily-board.ts'
import type { DailyItem } from '../../suggestions/marks/daily-item.ts'
import { useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { useRetargetingStore } from '../retargeting/retargeting-store.ts'
import { useSaleStore } from '../settings/sale.ts'
import { drawingOf } from '../shop/drawings.ts'
import { mockCampaignGroups } from '../shop/groups.ts'
import type { MockDailyItem } from './daily-items.ts'
import { type DailyContext, doneText, receiptOf, willDo } from './daily-words.ts'
import {
  addOwn,
  isPutOff,
  markDone,
  putOff,
  undo,
  useAutonomyStore,
  useDoneLogStore,
} from './done-log-store.ts'
import { approve, autoRun, dailyContext, start, subjectOf, visibleDaily } from './picks.ts'

/** The sample shop's picks of the day. Every operation completes immediately. */
export function createMockAutonomyAdapter(): Adapters['autonomy'] {
  const { getSnapshot, subscribe } = derive(
    [useAutonomyStore, useDoneLogStore, useCampaignsStore, useRetargetingStore, useSaleStore],
    () => {
      const { levels } = useAutonomyStore.getState()
      const log = useDoneLogStore.getState()
      const own = log.own.filter(({ id }) => !isPutOff(log, id))
      return {
        levels,
        label: autonomyLabel(levels),
        log: log.log,
        logMeta: doneLogMeta(log),
        daily: [...visibleDaily(log).map(dailyItem), ...own.map(ownItem)],
        done: log.done,
        started: {},
        putOffCount: Object.keys(log.later).filter((id) => isPutOff(log, id)).length,
        drafted: log.drafted,
        error: null,
      }
    },
  )
  const load = async () => getSnapshot()
  const isKnown = (wanted: string) => getSnapshot().daily.some(({ id }) => id === wanted)

  async function save(changes: Partial<AutonomyLevels>): Promise<ActionResult> {
    const levels = { ...useAutonomyStore.getState().levels, ...changes }
    useAutonomyStore.setState({ levels })
    return { ok: true, message: autonomyLabel(levels) }
  }

  return {
    getSnapshot,
    subscribe,
    load,
    reload: load,
    save,
    setLevel: (family, level) => save({ [family]: level }),
    autoRun: async () => autoRun(),
    start: async (id) => start(id),
    approve: async (id) => approve(id),
    async markDone(id) {
      if (isKnown(id)) markDone(id)
    },
    putOff: async (id) => (isKnown(id) ? putOff(id) : NOTHING),
    addOwn: async (task) => addOwn(task),
    undo,
  }
}

function dailyItem(item: MockDailyItem): DailyItem {
  const context = dailyContext()
  return {
    ...item,
    picture: drawingOf(artOf(item, context)) ?? undefined,
    subject: subjectOf(item),
    willDo: willDo(item, context),
    // New creatives are made in a chat, which shows its own plan.
    receipt: 'productId' in item ? null : receiptOf(item, context),
    doneText: doneText(item),
  }
}

/** The drawing of the creative or product that a pick is about. */
function artOf(item: MockDailyItem, { campaigns }: DailyContext) {
  if (item.kind === 'flow') return ''
  if (item.kind === 'campaign') {
    return campaigns.creatives.find(({ id }) => id === item.creativeId)?.art ?? ''
  }
  const group = mockCampaignGroups.find(({ productId, campaignIds }) =>
    item.kind === 'budget' ? campaignIds.includes(item.campaignId) : productId === item.productId,
  )
  return group?.art ?? ''
}
