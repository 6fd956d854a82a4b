import { ROUTES } from '../../core/routes.ts'
import type { IconName } from '../../kit/look/icon.tsx'
import { moneyText } from '../../lib/figures.ts'
import { type EstimateNote, estimateOf } from '../entry/estimates.ts'
import {
  isFlowLive,
  isStored,
  type RetargetingSnapshot,
  resultsCurrency,
  statusOf,
} from '../entry/snapshot.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import type { ArtName } from './art-names.ts'
import { isReadyToRun } from './flow-ads.ts'
import {
  adsLine,
  CHANNELS,
  flowPeopleLine,
  sendsLine,
  showsAds,
  showsRecovered,
  showsSends,
  spendLine,
  startWords,
  flowAudienceWords,
} from './flow-words.ts'
import { isAdsFlow, type PageFlow } from './page-flow.ts'
import { isTemplateId, type TemplateId, templateOf } from './templates.ts'

const COPY = RETARGETING_COPY.who

type RowResult =
  | { kind: 'ads'; text: string; spend: string }
  | { kind: 'recovered'; back: string; amount: string }
  | { kind: 'sends' | 'starting' | 'none'; text: string }
  | { kind: 'estimate'; amount: string; note: EstimateNote }

/** A flow in the list. */
export interface FlowRow {
  flow: PageFlow
  live: boolean
  statusLabel: string
  /** `real` if the server stores the flow, otherwise `sample`. */
  source: 'real' | 'sample'
  fresh: boolean
  who: string
  people: string
  ico: IconName
  art?: ArtName
  channels: readonly { id: string; ico: IconName; label: string }[]
  result: RowResult
  action: { label: string; verb: 'open' | 'ask'; primary: boolean }
  route: string
}

/** The icon for the people that each template follows up, and for some templates a product picture. */
const LOOKS: Record<TemplateId, { ico: IconName; art?: ArtName }> = {
  'rt-checkout': { ico: 'package', art: 'sunset' },
  'rt-welcome': { ico: 'user' },
  'rt-browse': { ico: 'eye' },
  'rt-back': { ico: 'bell', art: 'coaster' },
  'rt-winback': { ico: 'history' },
  'rt-ads': { ico: 'megaphone', art: 'pet' },
}

/** Lists flows that are off before live ones. Each group is sorted by money, highest first. */
export function flowRows(data: RetargetingSnapshot): FlowRow[] {
  const off = data.flows
    .filter((flow) => !isFlowLive(data, flow))
    .map((flow) => ({ flow, amount: estimateOf(data, flow)?.amount ?? 0 }))
  const live = data.flows
    .filter((flow) => isFlowLive(data, flow))
    .map((flow) => ({ flow, amount: flow.recovered }))
  const byAmount = (a: { amount: number }, b: { amount: number }) => b.amount - a.amount
  return [...off.toSorted(byAmount), ...live.toSorted(byAmount)].map(({ flow }, at) =>
    rowOf(data, flow, at === 0),
  )
}

function rowOf(data: RetargetingSnapshot, flow: PageFlow, isFirst: boolean): FlowRow {
  const live = isFlowLive(data, flow)
  const template = templateOf(flow)
  const opens = isAdsFlow(flow) ? COPY.open : COPY.seeMessages
  return {
    flow,
    live,
    statusLabel: COPY.status[statusOf(data, flow)],
    source: isStored(flow) ? 'real' : 'sample',
    fresh: data.fresh === flow.id,
    who: flowAudienceWords(flow),
    people: flowPeopleLine(data, flow),
    ...(isTemplateId(template) ? LOOKS[template] : { ico: 'users' }),
    channels: flow.channels.map((id) => ({ id, ...CHANNELS[id] })),
    result: resultOf(data, flow, live),
    action: live
      ? { label: opens, verb: 'open', primary: false }
      : { label: COPY.turnOn, verb: 'ask', primary: isFirst },
    route: ROUTES.flow(flow.id),
  }
}

function resultOf(data: RetargetingSnapshot, flow: PageFlow, live: boolean): RowResult {
  const currency = resultsCurrency(data)
  if (showsAds(flow)) {
    return { kind: 'ads', text: adsLine(flow), spend: spendLine(flow, data.ads?.currency) }
  }
  if (showsRecovered(flow)) {
    const amount = moneyText(Math.round(flow.recovered), currency)
    return { kind: 'recovered', back: COPY.cameBack(flow.back), amount }
  }
  if (showsSends(flow)) return { kind: 'sends', text: sendsLine(flow) }
  if (live) return { kind: 'starting', text: startWords(data, flow) }
  const estimate = estimateOf(data, flow)
  if (estimate) {
    return { kind: 'estimate', amount: moneyText(estimate.amount, currency), note: estimate.note }
  }
  if (isAdsFlow(flow)) return { kind: 'none', text: nextStepOf(flow) }
  return { kind: 'none', text: flow.triggerDef ? COPY.noBenchmark : COPY.noEstimate }
}

/** The next step that is needed before ads that are off can run. */
function nextStepOf(flow: PageFlow) {
  if (!flow.ads?.creative) return COPY.ads.noCreative
  return isReadyToRun(flow) ? COPY.ads.ready : COPY.ads.noCampaign
}
