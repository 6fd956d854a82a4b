import type { StoredFlow } from '@plivan/contract/records/flow.ts'
import { NEW_SIGNUP_FORM } from '@plivan/contract/records/signup-form.ts'
import { useAudiencesStore } from '../../campaigns/entry/audiences.ts'
import { heldTree, quietTree } from '../../campaigns/entry/meta-tree.ts'
import { derive } from '../../core/adapters/derive.ts'
import { createQuerySource, queryClient } from '../../core/reads/query-client.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useConnectionsStore } from '../../settings/entry/connections.ts'
import { senderOf } from '../../settings/entry/sender.ts'
import { useStorefrontStore } from '../../settings/entry/storefront.ts'
import { flowResultsOver } from '../entry/flow-results.ts'
import type { ResultsRead, RetargetingSnapshot, SignupFigures } from '../entry/snapshot.ts'
import { adsAtMeta, adsResultsOf, areOnAtMeta } from '../records/flow-ads.ts'
import { isAdsFlow, type PageFlow, pageFlowOf } from '../records/page-flow.ts'
import { NO_FIGURES, withResults, withSends } from '../records/results.ts'
import { signupFormOfValue, siteName } from '../records/signup-form.ts'
import { templateFlows } from '../records/templates.ts'
import { adsSourcesNow } from './ads-sources.ts'
import { flowInsights, flowReads, flowSends, flowReadState, recentSends } from './flow-reads.ts'
import { useFlowsStore } from './flows-store.ts'
import { useFlowsUi } from './flows-ui.ts'
import { panelNow } from './panel-reads.ts'
import { siteNow, siteSource } from './site.ts'

export const SIGNUP_FORM_STATE_KEY = 'signupForm'

/** The same range as on Data and Home. */
export const RESULTS_RANGE = 'last_30d'

const isRecording = () => {
  const { session } = usePlivan.getState()
  return session ? senderOf(session).recording : false
}
const session = { getState: () => usePlivan.getState().session, subscribe: usePlivan.subscribe }

/** Does not fetch the ad account, because only some flows run ads. */
const tree = { ...createQuerySource(quietTree()), getState: () => heldTree() }

const flows = derive([useFlowsStore, siteSource, flowReads, tree, session], (): PageFlow[] => {
  const { status, flows: stored } = useFlowsStore.getState()
  if (status !== 'ready') return []
  const known = new Set(stored.map(({ template }) => template))
  return [
    ...stored.map(shownFlow),
    // A template is listed until the shop has its own flow based on it.
    ...templateFlows(siteName(siteNow().site)).filter(({ id }) => !known.has(id)),
  ]
})

/** All flows with their sent messages and results. */
export const flowsNow = flows.getSnapshot

function shownFlow(stored: StoredFlow): PageFlow {
  const flow = pageFlowOf(stored)
  if (isAdsFlow(flow)) return withAdsAtMeta(flow)
  const sent = withSends(flow, queryClient.getQueryData(flowSends(flow.id).queryKey))
  return isRecording() ? sent : withResults(sent, resultsAnswer())
}

/** Reads the ads, their status and their budget from Meta, where they may have been changed. */
function withAdsAtMeta(flow: PageFlow): PageFlow {
  const { adsetId = null, campaignId = null } = flow.ads ?? {}
  const insights = queryClient.getQueryData(flowInsights(campaignId).queryKey)
  const areOn = flow.ads && areOnAtMeta(flow.ads, heldTree())
  return {
    ...flow,
    ...(flow.ads && { ads: adsAtMeta(flow.ads, heldTree()) }),
    adsResults: adsResultsOf(insights, adsetId),
    ...(areOn != null && { status: areOn ? 'live' : 'off' }),
  }
}

const resultsAnswer = () => queryClient.getQueryData(flowResultsOver(RESULTS_RANGE).queryKey)

export const retargetingSnapshot = derive(
  [
    flows,
    useFlowsStore,
    useFlowsUi,
    useStorefrontStore,
    useConnectionsStore,
    getStateStore(),
    flowReads,
    tree,
    useAudiencesStore,
    session,
  ],
  (): RetargetingSnapshot => {
    const { status, previous, selected, numbers, fresh } = useFlowsUi.getState()
    const {
      status: flowsStatus,
      error: flowsError,
      errorCode: flowsErrorCode,
    } = useFlowsStore.getState()
    const form = getStateStore().slot('org', SIGNUP_FORM_STATE_KEY)
    const { session: held } = usePlivan.getState()
    return {
      flows: flowsNow(),
      status,
      previous,
      selected,
      numbers,
      fresh,
      flowsStatus,
      flowsError,
      flowsErrorCode,
      signupOn: useStorefrontStore.getState().storefront?.formEnabled ?? false,
      signupForm: signupFormOfValue(form.value) ?? NEW_SIGNUP_FORM,
      formStatus: form.status,
      formError: form.error,
      signup: signupFigures(),
      ...subscribersNow(),
      panel: panelNow(),
      ads: adsSourcesNow(),
      activity: {
        ...flowReadState(recentSends),
        items: queryClient.getQueryData(recentSends.queryKey)?.items ?? [],
      },
      results: resultsRead(),
      ...(held && { sender: senderOf(held) }),
    }
  },
)

function signupFigures(): SignupFigures {
  const { storefront, status, error } = useStorefrontStore.getState()
  return {
    status,
    error,
    formEnabled: storefront?.formEnabled ?? false,
    installed: Boolean(storefront?.installedAt),
    lastEventAt: storefront?.lastEventAt ?? null,
    snippet: storefront?.installSnippet ?? null,
    signups30d: storefront?.signups30d ?? 0,
    visitors30d: storefront?.visitors30d ?? 0,
    shown30d: storefront?.shown30d ?? 0,
  }
}

/** The number of people who can be contacted. The welcome flow is for those who agreed to emails. */
function subscribersNow(): Pick<RetargetingSnapshot, 'subscribers' | 'people'> {
  const { connections, status, error } = useConnectionsStore.getState()
  const { subscribers = null, emailOptIns = null, smsOptIns = null } = connections?.emailSms ?? {}
  return {
    subscribers: { status, error, subscribers, emailOptIns, smsOptIns },
    ...(emailOptIns !== null && { people: { 'rt-welcome': emailOptIns } }),
  }
}

function resultsRead(): ResultsRead {
  const answer = resultsAnswer()
  const counts = answer && !isRecording() ? answer : undefined
  return {
    ...flowReadState(flowResultsOver(RESULTS_RANGE)),
    known: counts !== undefined,
    range: RESULTS_RANGE,
    rule: answer?.rule ?? '',
    since: answer?.since ?? '',
    currency: answer?.currency ?? null,
    syncedAt: answer?.syncedAt ?? null,
    syncError: answer?.syncError ?? null,
    total: counts?.total ?? NO_FIGURES,
    previous: counts?.previous ?? NO_FIGURES,
  }
}
