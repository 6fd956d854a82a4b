import {
  type FlowAds,
  type FlowAdsPatch,
  type FlowStep,
  flowStepOf,
  NO_FLOW_ADS,
  type StoredFlow,
  StoredFlowSchema,
  type TriggerDef,
  type UpdateFlowSchema,
} from '@plivan/contract/records/flow.ts'
import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'
import type { z } from 'zod'
import type { Store } from '../store/store.ts'

/** A follow-up of an organisation. */
export interface FlowRecord extends StoredFlow {
  organizationId: string
  /** How it was before. Whoever entered it then goes on with the waits and questions of then. */
  chapters: Chapter[]
  /** What its runs have made at Meta. */
  madeAudiences: MetaAudience[]
}

/** A time in which a flow stayed as it was. */
export interface Chapter {
  from: string
  live: boolean
  steps: FlowStep[]
  triggerDef: TriggerDef | null
}

export const chapterAt = ({ chapters }: Pick<FlowRecord, 'chapters'>, at: number) =>
  chapters.findLast(({ from }) => Date.parse(from) <= at)

/** What a write may change. Runs also enter what they have made into `ads`. */
export type FlowChange = Omit<z.output<typeof UpdateFlowSchema>, 'ads'> & {
  ads?: Partial<FlowAds> | FlowAdsPatch | null | undefined
}

/** Changes a flow, and remembers how it was until now. */
export function changed(flow: FlowRecord, { ads, ...change }: FlowChange, at: string): FlowRecord {
  const given = Object.fromEntries(
    Object.entries(change).filter(([, value]) => value !== undefined),
  )
  const next: FlowRecord = {
    ...flow,
    ...given,
    ads: ads === undefined ? flow.ads : ads && { ...NO_FLOW_ADS, ...flow.ads, ...ads },
  }
  const { steps, triggerDef, status } = next
  return {
    ...next,
    chapters: [
      ...flow.chapters,
      { from: at, live: status === 'live', steps: steps.map(flowStepOf), triggerDef },
    ],
  }
}

/** An ad that is still to be made shows the version of its creative that the Library has in use. */
export function withCreativeInUse<Flow extends FlowRecord>(store: Store, flow: Flow): Flow {
  const { ads } = flow
  if (!ads?.creative || ads.adId) return flow
  const item = store.get('libraryItems', ads.creative.renderId)
  // The Library also shows a new version that waits for its verdict, which is no ad yet.
  if (!item || (item.verdict === 'pending' && item.version === item.versions.at(-1)?.version)) {
    return flow
  }
  const { url, posterUrl } = item
  return { ...flow, ads: { ...ads, creative: { ...ads.creative, url, posterUrl } } }
}

/** Leaves out what only the service needs. */
export const answerOf = (flow: FlowRecord): StoredFlow => StoredFlowSchema.parse(flow)
