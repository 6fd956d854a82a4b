import type { Insights, InsightsQuery } from '@plivan/contract/records/insights.ts'
import { z } from 'zod'
import { create } from 'zustand'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import { TREE_RANGE, treeFor } from '../../campaigns/entry/meta-tree.ts'
import { derive } from '../../core/adapters/derive.ts'
import { adAccount } from '../../core/reads/ad-account.ts'
import { queryClient, refetchQuery, readStateOf } from '../../core/reads/query-client.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { DAY, HOUR, MINUTE } from '../../lib/times.ts'
import { accountClock, addDays } from '../figures/account-clock.ts'
import { emptyInsights } from '../figures/empty-insights.ts'
import {
  type AttentionInput,
  realAttentionRows,
  realAttentionRowsWithoutMeta,
} from '../home/attention-rows.ts'
import { homeGreeting } from '../home/greeting.ts'
import { buildRealHomeAnalytics } from '../home/home-analytics.ts'
import {
  adAccountChoice,
  adAccountsKnown,
  chosenAccountName,
  loadAdAccounts,
  useAdAccounts,
} from '../reads/ad-accounts.ts'
import { followFlowSales } from '../reads/flow-sales.ts'
import { followQuery } from '../reads/follow-query.ts'
import { insightsOf } from '../reads/insights.ts'
import { placesOf } from '../reads/places.ts'
import { META_ROW_ID } from './attention-row.ts'
import { type HomeRange, isOneDay, metaRangeOfHome } from './home-ranges.ts'
import { useMockClock } from './page-clock.ts'
import { useHomeViewStore } from './view-state.ts'

/** The data that Home needs from other areas. Parts of Home without their data stay empty. */
export interface HomeInputs<Running> {
  /** The running campaigns and flows. */
  running?: () => Running
  suggestions?: () => AttentionInput['suggestions']
  waitingFlows?: () => AttentionInput['flows']
  /** Loads the data that these functions return. */
  load?: () => Promise<unknown>
  /** The stores that these functions read. */
  sources?: Parameters<typeof derive>[0]
}

const ATTENTION_STATE_KEY = 'home-attention'
const ATTENTION_SHORT_RANGE = 'last_7d'
/** Keeps the alerts current in a window that stays open for days. */
const ATTENTION_REFRESH_MS = 10 * MINUTE
/** How long the row that asks to connect Meta stays hidden after the operator has postponed it. */
const META_LATER_MS = 7 * DAY

const PutOffSchema = z.object({ metaLater: z.string() })

/** Provides Home's figures and the rows that need the operator's attention. */
export function createRealHomeMetricsAdapter<Running = null>(inputs: HomeInputs<Running> = {}) {
  const { running, suggestions = () => [], waitingFlows = () => [], sources = [] } = inputs
  const useStarted = create(() => ({ started: false }))
  const slots = getStateStore()

  /** Home compares with the same days one week earlier. */
  const queryOf = (range: HomeRange): InsightsQuery => {
    const account = adAccountChoice()
    return {
      range: metaRangeOfHome(range),
      attribution: 'click_7d',
      compare: 'week',
      ...(account !== null && { account }),
    }
  }
  const query = () => queryOf(useHomeViewStore.getState().range)
  const isOpen = () => useStarted.getState().started
  const stores = [useHomeViewStore, useAdAccounts, useStarted]
  const numbers = followQuery(
    () => ({ ...insightsOf(query()), enabled: isOpen() && adAccountsKnown() }),
    stores,
  )
  const flowSales = followFlowSales({ range: () => query().range, isOpen }, stores)
  const attentive = { refetchInterval: ATTENTION_REFRESH_MS }
  const tree = (range: string) =>
    followQuery(() => ({ ...treeFor(range), ...attentive, enabled: isOpen() }), [useStarted])
  const long = tree(TREE_RANGE)
  const short = tree(ATTENTION_SHORT_RANGE)
  const account = followQuery(
    () => ({ ...adAccount, ...attentive, enabled: isOpen() }),
    [useStarted],
  )
  const putOff = {
    getState: () => slots.slot('user', ATTENTION_STATE_KEY).value,
    subscribe: slots.subscribe,
  }
  const atMeta = {
    getState: () => campaigns().getSnapshot(),
    subscribe: (listener: () => void) => campaigns().subscribe(listener),
  }

  /** Returns Home's figures for a single day if they are still current. */
  function dayInsights(now: Date) {
    const { range } = useHomeViewStore.getState()
    function held(day: HomeRange) {
      const { queryKey } = insightsOf(queryOf(day))
      const { data, dataUpdatedAt = 0 } = queryClient.getQueryState<Insights>(queryKey) ?? {}
      const { day: today } = accountClock(now, data?.timeZone)
      if (day === 'yesterday') return data?.until === addDays(today, -1) ? data : undefined
      const isFresh = now.getTime() - dataUpdatedAt < HOUR
      return data?.until === today && isFresh ? data : undefined
    }
    return isOneDay(range) ? held(range) : (held('yesterday') ?? held('today'))
  }

  function isPutOff(now: Date) {
    const { data } = PutOffSchema.safeParse(putOff.getState())
    return data !== undefined && now.getTime() - Date.parse(data.metaLater) < META_LATER_MS
  }

  const { getSnapshot, subscribe } = derive(
    [...stores, numbers, flowSales, long, short, account, putOff, atMeta, useMockClock, ...sources],
    () => {
      const { now } = useMockClock.getState()
      const { range, metric } = useHomeViewStore.getState()
      const insights = numbers.getState()?.data ?? emptyInsights(query(), now)
      const flows = waitingFlows()
      const { routeOf } = placesOf(atMeta.getState().data)
      return {
        range,
        metric,
        greeting: homeGreeting(now),
        analytics: buildRealHomeAnalytics({
          insights,
          range,
          metric,
          now,
          account: chosenAccountName(),
          results: flowSales.now(),
        }),
        running: running?.() ?? null,
        attention: realAttentionRows({
          account: account.getState()?.data ?? null,
          suggestions: suggestions(),
          long: long.getState()?.data,
          short: short.getState()?.data,
          routeOf,
          insights: dayInsights(now),
          flows,
        }),
        attentionWithoutMeta: realAttentionRowsWithoutMeta({ flows }, isPutOff(now)),
        now,
        ...readStateOf(numbers.getState(), isOpen()),
      }
    },
  )

  async function readNumbers() {
    useStarted.setState({ started: true })
    await loadAdAccounts()
    await queryClient.fetchQuery(insightsOf(query())).catch(() => {})
  }

  return {
    getSnapshot,
    subscribe,
    async load() {
      await Promise.all([
        readNumbers(),
        queryClient.prefetchQuery(adAccount),
        queryClient.prefetchQuery(treeFor(ATTENTION_SHORT_RANGE)),
        campaigns().load(),
        slots.prefetch('user', [ATTENTION_STATE_KEY]),
        inputs.load?.(),
      ])
      return getSnapshot()
    },
    async reload() {
      useStarted.setState({ started: true })
      await loadAdAccounts()
      await Promise.all([
        refetchQuery(insightsOf(query())),
        refetchQuery(adAccount),
        refetchQuery(treeFor(ATTENTION_SHORT_RANGE)),
        campaigns().reload(),
        inputs.load?.(),
      ])
      return getSnapshot()
    },
    reset: () => useStarted.setState({ started: false }),

    /** Only the row that asks to connect Meta can be postponed. */
    async putOffAttention(id: string) {
      if (id !== META_ROW_ID) return
      const metaLater = new Date().toISOString()
      await slots.update('user', ATTENTION_STATE_KEY, () => ({ metaLater })).catch(() => {})
    },
    setRange: useHomeViewStore.getState().setRange,
    setMetric: useHomeViewStore.getState().setMetric,
  }
}
