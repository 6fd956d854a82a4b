import { EXECUTION_IN_FLIGHT } from '@plivan/contract/records/execution.ts'
import type { Message } from '@plivan/contract/records/message.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketRequest } from '@plivan/contract/records/request.ts'
import type { Ticket, TICKET_SOURCES, TicketResult } from '@plivan/contract/records/ticket.ts'
import type { Stamp } from '../store/tables.ts'
import type { Work } from './work.ts'

/** Everything that is stored about a chat, or about one of its jobs. */
export interface TicketFile extends Omit<Ticket, keyof Stamp | 'column' | 'parentId'> {
  organizationId: string
  remoteId: string
  /** The revision of the last change that makes older copies out of date. Progress lines do not. */
  lastChange: number
  /** What created the chat, if it was not a person. */
  source?: (typeof TICKET_SOURCES)[number]
  /** The account that wrote last. If undefined, the account that started the chat. */
  askedBy?: string
  /** The credits that were paid for its latest run. The first records were never paid for. */
  paid?: number
  /**
   * The positions of results whose credits were returned, or went to later jobs that make them
   * instead.
   */
  passedOn?: number[]
  /** The latest paid attempts to make finished results again. Each is paid for on its own. */
  startedOver?: { variantId: string; version: number; credits: number }[]
  /**
   * Whether the newest plan covers everything that was asked for, and was not ordered before. Only
   * such a plan starts without approval.
   */
  isWhole?: boolean
  /** The work of the first request is free. */
  isGift?: true
  /**
   * The earlier work that a new request repeats, as in "the same for my vase". It is never stored.
   */
  like?: Work
  /**
   * The requests as the planner reads them: without what the operator took back in the same
   * message, and with what answers have added.
   */
  requests: TicketRequest[]
  plans: Plan[]
  messages: Message[]
  results: TicketResult[]
}

export type Execution = TicketFile['execution']

export const latestRequest = (file: TicketFile) => {
  const request = file.requests.at(-1)
  if (!request) throw new Error(`${file.id} has no request`)
  return request
}

/**
 * A request with its full text. For a follow-up, the full text is in the thread, because the
 * request leaves out what was taken back.
 */
export function requestAsWritten({ messages }: TicketFile, request: TicketRequest): TicketRequest {
  const { kind, createdAt } = request
  const said = messages.find((each) => each.role === 'user' && each.createdAt === createdAt)
  return kind === 'followup' && said?.text ? { ...request, text: said.text } : request
}

/** The latest request, preceded by those that it adds to because their plan was never run. */
export function openRequests({ requests }: Pick<TicketFile, 'requests'>) {
  const ended = requests
    .slice(0, -1)
    .findLastIndex(({ analysisState }) => analysisState !== 'superseded')
  return requests.slice(ended + 1)
}

/**
 * The open requests since the last plan for new work. A note on a lamp that is only planned does
 * not change a finished mug.
 */
export function openNotes(file: Pick<TicketFile, 'requests' | 'plans'>) {
  const ordered = file.plans.findLast(({ change }) => change === null)?.revision ?? 0
  return openRequests(file).filter(({ revision }) => revision > ordered)
}

/** Whether the latest request is free. Later requests in the same chat cost the usual price. */
export const isGift = (file: TicketFile) =>
  file.isGift === true && latestRequest(file).revision === 1

/** The number of the current round. Messages and results count rounds from 0. */
export const roundOf = (file: TicketFile) => latestRequest(file).revision - 1

export const isInFlight = ({ execution }: TicketFile) =>
  EXECUTION_IN_FLIGHT.includes(execution.status)

/** Whether a run was stopped after something had been drawn, whose credits are not returned. */
export const isStoppedHalfway = ({ execution, variants }: TicketFile) =>
  execution.status === 'cancelled' &&
  (variants.some(({ position, url, history }) => position > 0 && (url ?? history.at(-1)?.url)) ||
    (execution.videos ?? []).some(({ url, posterUrl }) => url !== null || posterUrl !== null))

/** Whether the planner is working on the latest request or waiting for an answer to it. */
export const isPlanning = (file: TicketFile) =>
  ['pending', 'analysing', 'waiting_input'].includes(latestRequest(file).analysisState)

/** The plan for the latest request, unless it has been run. */
export function freshPlan(file: TicketFile) {
  const { plans, requests, execution } = file
  const plan = plans.at(-1)
  const request = requests.at(-1)
  if (!plan || request?.analysisState !== 'ready' || plan.requestId !== request.id) return undefined
  // The plan of a job is carried out as soon as the job exists, even if it was stopped in the queue.
  if (isInFlight(file) || file.parentRemoteId !== null) return undefined
  return execution.startedAt && execution.startedAt >= plan.createdAt ? undefined : plan
}

/** The plan that was carried out at that time. */
export const planAt = ({ plans }: Pick<TicketFile, 'plans'>, time: string) =>
  plans.findLast(({ status, createdAt }) => status === 'approved' && createdAt <= time)

/** The plan that the latest run carries out. A newer one may wait for its own run. */
export function planOfRun(file: Pick<TicketFile, 'plans' | 'execution'>) {
  const { startedAt } = file.execution
  return (startedAt && planAt(file, startedAt)) || file.plans.at(-1)
}

/** The number of the round whose results the run makes. */
export function roundOfRun(file: TicketFile) {
  // The first request asked for this change to ads. A run that makes new ones clears it.
  if (file.adChange) return 0
  const requestId = planOfRun(file)?.requestId
  const asked = file.requests.find(({ id }) => id === requestId) ?? latestRequest(file)
  return asked.revision - 1
}

/** The plan that was waiting for approval when the newest request was sent. */
export function planBefore(file: TicketFile) {
  const plan = file.plans.at(-1)
  const earlier = openRequests(file).slice(0, -1)
  const isOpen = earlier.some(({ id }) => id === plan?.requestId)
  return isOpen && plan?.status === 'superseded' ? plan : undefined
}

/** The message whose question waits for an answer. Button presses after it do not answer it. */
export function openQuestion({ messages, requests, execution }: TicketFile) {
  const asked =
    requests.at(-1)?.analysisState === 'waiting_input' || execution.status === 'waiting_input'
  const last = messages.findLast((message) => !message.click && !message.productChange)
  return asked && last?.question ? last : undefined
}

/** The finished result that the open requests quote. */
export function openQuote(file: TicketFile) {
  const first = file.requests.length - openRequests(file).length
  return file.messages.findLast((message) => message.revision >= first && message.quote?.opensRound)
    ?.quote
}

/** The Library item that the open requests are about. The chat's later orders are about others. */
export const openItem = (file: TicketFile) =>
  openRequests(file)[0]?.revision === 1 ? file.referenceAsset : null

/** The name of the finished result that the open requests change, if they change one. */
export function editedResultName(file: TicketFile) {
  const quote = openQuote(file)
  if (quote) return quote.name ?? ''
  const item = openItem(file)
  return item && !item.recreate ? item.name : undefined
}

export const withRequest = (
  file: TicketFile,
  at: string,
  change: Partial<TicketRequest>,
): TicketFile => {
  const request = { ...latestRequest(file), ...change, updatedAt: at }
  return { ...file, requests: [...file.requests.slice(0, -1), request] }
}

export const withRun = (file: TicketFile, change: Partial<Execution>): TicketFile => ({
  ...file,
  execution: { ...file.execution, ...change },
})

export const withVariants = (file: TicketFile, changed: TicketFile['variants']): TicketFile => ({
  ...file,
  variants: file.variants.map((variant) => changed.find(({ id }) => id === variant.id) ?? variant),
})

type Said = Partial<Message> & Pick<Message, 'role' | 'text'>

/** Numbers the messages of a ticket, so that the same story always has the same ids. */
export function withMessage(file: TicketFile, at: string, said: Said): TicketFile {
  const id = `${file.id}-message-${file.messages.length + 1}`
  const message: Message = {
    id,
    ticketId: file.id,
    remoteId: `remote-${id}`,
    revision: roundOf(file),
    question: null,
    answer: null,
    attachments: [],
    attachmentIds: [],
    createdAt: at,
    ...said,
  }
  return { ...file, messages: [...file.messages, message] }
}
