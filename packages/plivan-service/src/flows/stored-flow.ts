import {
  type FlowAds,
  type FlowAdsPatch,
  type FlowStatus,
  type FlowStep,
  flowStepOf,
  NO_FLOW_ADS,
  type StoredFlow,
  type StoredStep,
  type TriggerDef,
} from '@plivan/contract/records/flow.ts'
import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'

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

/** What a write may change. */
export interface FlowChange {
  name?: string | undefined
  trigger?: string | undefined
  why?: string | undefined
  channels?: StoredFlow['channels'] | undefined
  status?: FlowStatus | undefined
  steps?: StoredStep[] | undefined
  triggerDef?: TriggerDef | null | undefined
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

export const answerOf = ({
  id,
  template,
  name,
  trigger,
  channels,
  status,
  why,
  steps,
  triggerDef,
  ads,
}: FlowRecord): StoredFlow => ({
  id,
  template,
  name,
  trigger,
  channels,
  status,
  why,
  steps,
  triggerDef,
  ads,
})
