import { ROUTES } from '../../core/routes.ts'
import { DRAFT_SUBJECT } from '../engine/levels.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import type { DailyItem } from './daily-item.ts'
import { todayIso } from './days.ts'
import type { DoneBy, DraftedRecord, Receipt } from './done-log.ts'

const { draft: DRAFT, flow: FLOW } = SUGGESTIONS_COPY

/** The pick that drafts videos of a product. */
export const DRAFT_PICK_ID = 'draft'
export const DRAFT_VIDEOS = 3

/** The product that needs a new ad most. */
export interface DraftCandidate {
  product: { slug: string; name: string; imageUrl?: string | null | undefined }
  /** The name of the ad with the best return for this product, or null if none has sold anything. */
  ad: string | null
  roas: number | null
  why: string
}

type Drafted = Pick<DraftedRecord, 'id' | 'number' | 'product' | 'productName' | 'why'>

const pickOf = (candidate: DraftCandidate | undefined, record: Drafted | undefined) => {
  if (candidate) return { ...candidate.product, why: candidate.why }
  return record && { slug: record.product, name: record.productName, why: record.why }
}

export const draftReceipt = (
  { name, why }: { name: string; why: string },
  record: Pick<DraftedRecord, 'number'> | undefined,
  page: string,
): Receipt => ({
  title: DRAFT.title(DRAFT_VIDEOS, name),
  rows: [
    [DRAFT.product, '-', name],
    [DRAFT.videos, '-', DRAFT.shape(DRAFT_VIDEOS)],
    [DRAFT.task, '-', DRAFT.taskLine(record?.number, page)],
  ],
  evidence: why,
  flagged: null,
  applies: DRAFT.applies,
  kind: 'video',
  art: 'plivan',
})

/** The card of the draft, both while it is offered and on the day on which it was filed. */
export function draftPickItem(
  candidate: DraftCandidate | undefined,
  record: Drafted | undefined,
  page: string,
): DailyItem | undefined {
  const pick = pickOf(candidate, record)
  if (!pick) return undefined
  const { name, slug, why } = pick
  const title = DRAFT.title(DRAFT_VIDEOS, name)
  return {
    id: DRAFT_PICK_ID,
    kind: 'video',
    subject: DRAFT_SUBJECT,
    productId: slug,
    picture: candidate?.product.imageUrl ?? undefined,
    task: title,
    title,
    sub: why,
    why,
    get: DRAFT.get(DRAFT_VIDEOS, page),
    time: '',
    cta: DRAFT.cta,
    willDo: { does: DRAFT.does(DRAFT_VIDEOS, name, page), wont: DRAFT.wont },
    receipt: draftReceipt(pick, record, page),
    doneText: draftDoneText(record),
  }
}

const draftDoneText = (record: Pick<DraftedRecord, 'id' | 'number'> | undefined) => ({
  text: DRAFT.done(record?.number),
  link: record ? DRAFT.open : '',
  route: record ? ROUTES.task(record.id) : '',
})

interface FiledTicket {
  id: string
  number: number
  revision: number
  title: string
}

export const draftedRecordOf = (
  { product, why }: DraftCandidate,
  { id, title, number, revision }: FiledTicket,
  by: DoneBy,
  now: Date,
): DraftedRecord => ({
  id,
  from: DRAFT_PICK_ID,
  kind: 'video',
  art: 'plivan',
  title,
  theme: '',
  ratio: '9:16',
  dur: '',
  when: SUGGESTIONS_COPY.log.justNow,
  day: todayIso(now),
  product: product.slug,
  productName: product.name,
  number,
  revision,
  by,
  why,
})

/** A follow-up flow that is turned off although people are waiting for it. */
export interface FlowPick {
  /** The id of the pick, which contains that of the flow. */
  id: string
  flow: { id: string; name: string }
  count: number
  /** What the waiting people did. */
  event: string
  /** Whether the flow hands out a discount code. */
  discount: boolean
  estimate: { sum: string; source: string }
  /** The title of the first message and when it is sent. */
  firstMessage: string
  /** When the first message is sent, once the flow is on. */
  when: string
  why: string
}

const FLOW_PICK = 'flow-'
export const flowPickId = (flowId: string) => FLOW_PICK + flowId
export const isFlowPickId = (id: string) => id.startsWith(FLOW_PICK)
export const flowIdOfPick = (id: string) => id.slice(FLOW_PICK.length)

export const flowReceipt = ({
  flow,
  firstMessage,
  when,
  why,
  estimate,
  discount,
}: FlowPick): Receipt => ({
  title: FLOW.title(flow.name),
  rows: [
    [FLOW.flow, FLOW.off, FLOW.live],
    [FLOW.firstMessage, '-', firstMessage],
    [FLOW.who, '-', why],
    ...(estimate.sum ? [[FLOW.expected, '-', estimate.sum] satisfies Receipt['rows'][number]] : []),
  ],
  evidence: [why, estimate.source].filter(Boolean).join(' · '),
  flagged: discount ? FLOW.discount : null,
  applies: FLOW.applies(when),
})

export function flowPickItem(pick: FlowPick): DailyItem {
  const { id, flow, count, event, discount, estimate, when, why } = pick
  const title = FLOW.title(flow.name)
  return {
    id,
    kind: 'flow',
    subject: { kind: 'flow', discount },
    flow: flow.id,
    task: title,
    title,
    sub: why,
    why,
    get: estimate.sum,
    time: '',
    cta: FLOW.cta,
    willDo: {
      does: [...FLOW.does(flow.name, count, event, when), estimate.sum].filter(Boolean),
      wont: FLOW.wont,
    },
    receipt: flowReceipt(pick),
    doneText: { text: FLOW.done(when), link: FLOW.open, route: ROUTES.flow(flow.id) },
  }
}
