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

/** An organisation's follow-up flow. */
export interface FlowRecord extends StoredFlow {
  organizationId: string
  /**
   * All versions of the flow, including the current one. The waits and questions of the chapter in
   * which a person entered continue to apply to them.
   */
  chapters: Chapter[]
  /** The audiences that the flow's runs have created at Meta. */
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

/** The fields that an update may change. Runs also store what they have created in `ads`. */
export type FlowChange = Omit<z.output<typeof UpdateFlowSchema>, 'ads'> & {
  ads?: Partial<FlowAds> | FlowAdsPatch | null | undefined
}

/** Applies a change to a flow and begins a new chapter. */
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

/**
 * Updates the creative of an ad that has not been created yet to the version in use in the Library.
 */
export function withCreativeInUse<Flow extends FlowRecord>(store: Store, flow: Flow): Flow {
  const { ads } = flow
  if (!ads?.creative || ads.adId) return flow
  const item = store.get('libraryItems', ads.creative.renderId)
  // The Library also shows a new version that is still awaiting its verdict. Such a version must
  // not become an ad yet.
  if (!item || (item.verdict === 'pending' && item.version === item.versions.at(-1)?.version)) {
    return flow
  }
  const { url, posterUrl } = item
  return { ...flow, ads: { ...ads, creative: { ...ads.creative, url, posterUrl } } }
}

/** Removes the fields that only the service uses. */
export const answerOf = (flow: FlowRecord): StoredFlow => StoredFlowSchema.parse(flow)
