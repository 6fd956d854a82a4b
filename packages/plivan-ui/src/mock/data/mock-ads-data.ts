import { derive } from '../../core/adapters/derive.ts'
import type { Adapters } from '../../core/adapters/registry.ts'
import { boardChoices, boardItems, boardMeta } from '../../data/board/catalogue.ts'
import { DATA_COPY } from '../../data/data-copy.ts'
import { mockNow, useMockClock } from '../../data/entry/page-clock.ts'
import { useAdsViewStore } from '../../data/entry/view-state.ts'
import { isFlowLive } from '../../flows/entry/snapshot.ts'
import { pause } from '../../lib/pause.ts'
import { useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { useRetargetingStore } from '../retargeting/retargeting-store.ts'
import { findAnswer, mockCreativeRows } from './answers.ts'
import { mockBoards } from './canned-answers.ts'
import { buildAdsDashboard } from './dashboard.ts'
import {
  addFrom,
  addItem,
  addMany,
  boardNow,
  openBoard,
  remove,
  saveAnswer,
  useDataBoardStore,
} from './data-board.ts'
import { adsOfCampaign, totalsForRange } from './totals.ts'

/** The delay before an answer, because an instant one would not be believable. */
const ASK_THINKING_MS = 900

/** The sample shop's figures, answers about them, and its board. */
export function createMockAdsDataAdapter(): Adapters['adsData'] {
  const { getSnapshot, subscribe } = derive(
    [useAdsViewStore, useDataBoardStore, useCampaignsStore, useRetargetingStore, useMockClock],
    () => {
      const now = mockNow()
      const filters = useAdsViewStore.getState()
      const account = useCampaignsStore.getState()
      const flows = useRetargetingStore.getState()
      const { asked, summaryOpen } = useDataBoardStore.getState()
      const board = boardNow()
      return {
        dashboard: buildAdsDashboard(account, filters, now),
        board: {
          items: boardItems(board, {
            campaigns: account.campaigns.map(({ id, name }) => ({
              name,
              metrics: totalsForRange(adsOfCampaign(account, id), filters, now),
            })),
            creatives: mockCreativeRows(now),
            flows: flows.flows.map((flow) => ({ ...flow, live: isFlowLive(flows, flow) })),
            currency: 'USD',
            range: filters.range,
          }),
          meta: boardMeta(board),
          choices: boardChoices(board),
        },
        questions: mockBoards.askChips,
        asked,
        summaryOpen,
        now,
        status: 'ready' as const,
        error: null,
        errorCode: undefined,
      }
    },
  )

  async function load() {
    openBoard()
    return getSnapshot()
  }

  const { setRange, setCampaign, setCompare, setAttribution, setMetric, setBreakdown } =
    useAdsViewStore.getState()
  const { toggleCampaign, togglePulse } = useAdsViewStore.getState()

  return {
    getSnapshot,
    subscribe,
    load,
    reload: load,

    setRange,
    setCampaign,
    setCompare,
    setAttribution,
    setMetric,
    setBreakdown,
    toggleCampaign,
    togglePulse,
    toggleSummary: () =>
      useDataBoardStore.setState(({ summaryOpen }) => ({ summaryOpen: !summaryOpen })),

    addToBoard: async (title) => addItem(title),
    addManyToBoard: async (titles) => addMany(titles),
    addFromTask: async (charts) => void addFrom(charts),
    removeFromBoard: async (index) => remove(index),
    saveAnswer: async ({ question }) => saveAnswer(question),
    rateAnswer: async (vote) => ({ ok: true, message: DATA_COPY.board.toasts[vote] }),

    thinkingFor: (question) => findAnswer(question, mockNow())?.thinking ?? '',
    async ask(question) {
      const answer = findAnswer(question, mockNow())
      if (!answer) return null
      useDataBoardStore.setState({ asked: answer.question })
      await pause(ASK_THINKING_MS)
      return answer
    },
    clearAsked: () => useDataBoardStore.setState({ asked: null }),
  }
}
