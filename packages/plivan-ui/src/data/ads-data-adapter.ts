import { create } from 'zustand'
import { campaigns } from '../campaigns/entry/campaigns.ts'
import { derive } from '../core/adapters/derive.ts'
import { queryClient, refetchQuery, readStateOf } from '../core/reads/query-client.ts'
import { askAbout } from './ask/answers.ts'
import type { AskResult } from './ask/ask-result.ts'
import { summaryCard } from './ask/summary.ts'
import {
  addFromTask,
  addManyToBoard,
  addToBoard,
  boardNow,
  boardSources,
  loadBoard,
  rateAnswer,
  removeFromBoard,
  saveAnswer,
} from './board/board-store.ts'
import { boardChoices, boardItems, boardMeta } from './board/catalogue.ts'
import { DATA_COPY } from './data-copy.ts'
import { useMockClock } from './entry/page-clock.ts'
import { useAdsViewStore } from './entry/view-state.ts'
import { creativeRowsOf } from './figures/creative-rows.ts'
import { buildRealAdsDashboard } from './figures/dashboard.ts'
import { emptyInsights } from './figures/empty-insights.ts'
import { metaQueryOf } from './figures/filters.ts'
import {
  adAccountChoice,
  adAccountsKnown,
  loadAdAccounts,
  useAdAccounts,
} from './reads/ad-accounts.ts'
import { followFlowSales } from './reads/flow-sales.ts'
import { followQuery } from './reads/follow-query.ts'
import { insightsOf, knownCampaigns, questionsOf, summaryOf } from './reads/insights.ts'
import { placesOf } from './reads/places.ts'

interface Asking {
  /** True once the operator has opened the numbers. Nothing is read before that. */
  started: boolean
  summaryOpen: boolean
  /** The last question. */
  asked: string | null
}

/** Provides the Data page's numbers, answers about them, and the operator's board. */
export function createRealAdsDataAdapter() {
  const useAsking = create<Asking>(() => ({ started: false, summaryOpen: false, asked: null }))

  const query = () => metaQueryOf(useAdsViewStore.getState(), adAccountChoice())
  const isOpen = () => useAsking.getState().started && adAccountsKnown()
  const stores = [useAdsViewStore, useAdAccounts, useAsking]
  const numbers = followQuery(() => ({ ...insightsOf(query()), enabled: isOpen() }), stores)
  const flowSales = followFlowSales({ range: () => query().range, isOpen }, stores)
  const questions = followQuery(() => ({ ...questionsOf(query()), enabled: isOpen() }), stores)
  const summary = followQuery(
    () => ({ ...summaryOf(query()), enabled: isOpen() && useAsking.getState().summaryOpen }),
    stores,
  )
  const atMeta = {
    getState: () => campaigns().getSnapshot(),
    subscribe: (listener: () => void) => campaigns().subscribe(listener),
  }

  const { getSnapshot, subscribe } = derive(
    [...stores, numbers, flowSales, questions, summary, atMeta, useMockClock, ...boardSources],
    () => {
      const { now } = useMockClock.getState()
      const { started, summaryOpen, asked } = useAsking.getState()
      const filters = useAdsViewStore.getState()
      const { data, published } = atMeta.getState()
      const insights = numbers.getState()?.data ?? emptyInsights(query(), now)
      const board = boardNow()
      return {
        dashboard: {
          ...buildRealAdsDashboard(insights, filters, now, {
            campaigns: knownCampaigns(query().account),
            places: placesOf(data),
            ...flowSales.now(),
          }),
          summary: summaryCard(filters.range, summary.getState()),
        },
        board: {
          items: boardItems(board, {
            campaigns: insights.campaigns,
            creatives: creativeRowsOf(insights.ads, published),
            flows: [],
            currency: insights.currency,
            range: filters.range,
          }),
          meta: boardMeta(board),
          choices: boardChoices(board),
        },
        questions: questions.getState()?.data ?? [],
        asked,
        summaryOpen,
        now,
        ...readStateOf(numbers.getState(), started),
      }
    },
  )

  async function readNumbers() {
    useAsking.setState({ started: true })
    await loadAdAccounts()
    await queryClient.fetchQuery(insightsOf(query())).catch(() => {})
  }

  const { setRange, setCampaign, setCompare, setAttribution, setMetric, setBreakdown } =
    useAdsViewStore.getState()
  const { toggleCampaign, togglePulse } = useAdsViewStore.getState()

  return {
    getSnapshot,
    subscribe,
    async load() {
      await Promise.all([readNumbers(), campaigns().load(), loadBoard()])
      return getSnapshot()
    },
    async reload() {
      useAsking.setState({ started: true })
      await loadAdAccounts()
      await Promise.all([refetchQuery(insightsOf(query())), campaigns().load()])
      return getSnapshot()
    },
    reset: () => useAsking.setState(useAsking.getInitialState()),

    setRange,
    setCampaign,
    setCompare,
    setAttribution,
    setMetric,
    setBreakdown,
    toggleCampaign,
    togglePulse,
    toggleSummary: () => useAsking.setState(({ summaryOpen }) => ({ summaryOpen: !summaryOpen })),

    addToBoard,
    addManyToBoard,
    addFromTask,
    removeFromBoard,
    saveAnswer,
    rateAnswer,

    /** The text shown while the service prepares an answer. */
    thinkingFor: (_question: string) => DATA_COPY.ask.thinkingLine,
    /** Returns null for an empty question. `prior` is the answer that the question follows up. */
    async ask(question: string, { prior }: { prior?: AskResult | undefined } = {}) {
      const asked = question.trim()
      if (!asked) return null
      useAsking.setState({ asked })
      // The answer's chart is drawn from the numbers, which may still be loading.
      if (!numbers.getState()?.data) await readNumbers()
      return askAbout(query(), asked, prior)
    },
    clearAsked: () => useAsking.setState({ asked: null }),
  }
}
