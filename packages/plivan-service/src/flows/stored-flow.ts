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
  /**
   * The flow as it was at each time, the present included. People keep to the waits and questions
   * of the chapter in which they entered.
   */
  chapters: Chapter[]
  /** The audiences that its runs have made at Meta. */
  madeAudiences: MetaAudience[]
}

/** A period in which a flow did not change. */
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

/** Changes a flow and begins a new chapter. */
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

/** Gives an ad that is not made yet the version of its creative that is in use in the Library. */
export function withCreativeInUse<Flow extends FlowRecord>(store: Store, flow: Flow): Flow {
  const { ads } = flow
  if (!ads?.creative || ads.adId) return flow
  const item = store.get('libraryItems', ads.creative.renderId)
  // The Library also shows a new version that waits for its verdict. It must not become an ad yet.
  if (!item || (item.verdict === 'pending' && item.version === item.versions.at(-1)?.version)) {
    return flow
  }
  const { url, posterUrl } = item
  return { ...flow, ads: { ...ads, creative: { ...ads.creative, url, posterUrl } } }
}

/** Leaves out what only the service needs. */
export const answerOf = (flow: FlowRecord): StoredFlow => StoredFlowSchema.parse(flow)
