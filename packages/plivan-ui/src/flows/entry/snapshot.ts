import type { EmailSmsConnection, Storefront } from '@plivan/contract/records/connections.ts'
import type { FlowFigures, FlowSend, FlowStatus } from '@plivan/contract/records/flow.ts'
import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'
import { NEW_SIGNUP_FORM, type SignupForm } from '@plivan/contract/records/signup-form.ts'
import type { ReadState } from '../../core/reads/store-read.ts'
import type { Sender } from '../../settings/entry/sender.ts'
import type { ActivityRow } from '../records/activity.ts'
import type { PageFlow } from '../records/page-flow.ts'
import type { PanelState } from '../records/panel.ts'
import { templateOf } from '../records/templates.ts'

/**
 * All data about the shop's follow-ups. A sample shop has only the fields up to `sample`. Where the
 * others are missing, the pages show sample figures.
 */
export interface RetargetingSnapshot {
  flows: readonly PageFlow[]
  /** The status to show while a change is being saved. It overrides the flow's own status. */
  status: Readonly<Record<string, FlowStatus>>
  /** The status of a flow before it was turned on. */
  previous: Readonly<Record<string, FlowStatus>>
  /** The index of the open step in each flow. */
  selected: Readonly<Record<string, number>>
  /** Whether the steps show how many messages they have sent. */
  numbers: boolean
  /** The flow that was just turned on, until its row has shown the change. */
  fresh: string | null
  signupOn: boolean
  signupForm: SignupForm
  panel?: PanelState
  sample?: SampleFigures

  flowsStatus?: ReadState['status']
  flowsError?: string | null
  flowsErrorCode?: ReadState['errorCode']
  formStatus?: ReadState['status']
  formError?: string | null
  signup?: SignupFigures
  subscribers?: ReadState & Counted<'subscribers' | 'emailOptIns' | 'smsOptIns'>
  /** The number of people for each template, if it follows from the shop's subscriber numbers. */
  people?: Readonly<Record<string, number>>
  ads?: AdsSources
  activity?: ReadState & { items: readonly FlowSend[] }
  results?: ResultsRead
  /** Missing if the server does not report whether it sends messages. */
  sender?: Sender
}

/** The figures that a sample shop shows instead of real data. */
interface SampleFigures {
  activity: readonly Omit<ActivityRow, 'key' | 'flowName'>[]
  signups: number
  /** The text to display, such as "3.1% of visitors". */
  rate: string
  smsOptIns: number
}

type Counted<Name extends keyof EmailSmsConnection> = Record<Name, number | null>

export interface SignupFigures
  extends ReadState, Pick<Storefront, 'formEnabled' | 'signups30d' | 'visitors30d' | 'shown30d'> {
  installed: boolean
  lastEventAt: string | null
  snippet: string | null
}

export interface AdsSources {
  campaigns: readonly CampaignChoice[]
  campaignsStatus: ReadState['status']
  campaignsError: string | null
  audiences: readonly MetaAudience[]
  currency: string | undefined
  accountSpend: number | null
  /** The outcome of the last run of each flow. */
  runs: Readonly<Record<string, { notes: readonly string[]; dryRun: boolean }>>
  refusals: Readonly<Record<string, RunRefusal>>
}

export interface CampaignChoice {
  id: string
  name: string
  objective: string
  capAllowed: boolean
  /** Whether the campaign has its own budget, which its ad sets share. */
  holdsBudget: boolean
  route: string
}

interface RunRefusal {
  message: string
  termsUrl: string | null
}

export interface ResultsRead extends ReadState {
  /** Whether the server counts the results of messages. */
  known: boolean
  range: string
  rule: string
  since: string
  currency: string | null
  syncedAt: string | null
  syncError: string | null
  total: FlowFigures
  previous: FlowFigures
}

/** The data of a shop without any flows. */
export const emptyRetargetingData: RetargetingSnapshot = {
  flows: [],
  status: {},
  previous: {},
  selected: {},
  numbers: true,
  fresh: null,
  signupOn: false,
  signupForm: NEW_SIGNUP_FORM,
}

/** Finds a flow by its own id or by the id of its template. */
export const findFlow = ({ flows }: Pick<RetargetingSnapshot, 'flows'>, id: string) =>
  flows.find((flow) => flow.id === id) ?? flows.find((flow) => templateOf(flow) === id)

type Statuses = Pick<RetargetingSnapshot, 'status'>

export const statusOf = ({ status }: Statuses, flow: PageFlow) => status[flow.id] ?? flow.status
export const isFlowLive = (data: Statuses, flow: PageFlow) => statusOf(data, flow) === 'live'

/** Whether the server has the flow. An unchanged template exists only on the page. */
export const isStored = ({ id, template }: Pick<PageFlow, 'id' | 'template'>) => id !== template

export const liveFlows = (data: RetargetingSnapshot) =>
  data.flows.filter((flow) => isFlowLive(data, flow))

/** Whether messages are only recorded and not sent, so that they have no results. */
export const senderRecording = ({ sender }: Pick<RetargetingSnapshot, 'sender'>) =>
  sender?.recording ?? false

export const resultsCurrency = ({ results }: Pick<RetargetingSnapshot, 'results'>) =>
  results?.currency ?? undefined
