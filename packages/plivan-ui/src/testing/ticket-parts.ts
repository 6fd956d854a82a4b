import { IDLE_EXECUTION, type TicketExecution } from '@plivan/contract/records/execution.ts'
import { type Message, MessageSchema } from '@plivan/contract/records/message.ts'
import { type Plan, PlanSchema } from '@plivan/contract/records/plan.ts'
import { type TicketRequest, TicketRequestSchema } from '@plivan/contract/records/request.ts'
import { type Variant, VariantSchema } from '@plivan/contract/records/variant.ts'

const AT = '2026-03-02T09:00:00Z'

export const runOf = (
  status: TicketExecution['status'],
  more: Partial<TicketExecution> = {},
): TicketExecution => ({ ...IDLE_EXECUTION, status, ...more })

export const variantOf = (id: string, more: Partial<Variant> = {}): Variant =>
  VariantSchema.parse({
    id,
    ticketId: 'a',
    position: 1,
    name: id,
    media: 'video',
    step: 'video',
    version: 1,
    status: 'pending',
    concept: null,
    url: null,
    error: null,
    feedback: [],
    history: [],
    reviewedAt: null,
    reviewedByUserId: null,
    createdAt: AT,
    updatedAt: AT,
    ...more,
  })

export const requestOf = (more: Partial<TicketRequest> = {}): TicketRequest =>
  TicketRequestSchema.parse({
    id: 'r',
    ticketId: 'a',
    revision: 1,
    kind: 'initial',
    text: '',
    attachmentIds: [],
    answers: {},
    analysisState: 'ready',
    analysisError: null,
    analysisRevision: 0,
    createdAt: AT,
    updatedAt: AT,
    ...more,
  })

export const planOf = (more: Partial<Plan> = {}): Plan =>
  PlanSchema.parse({
    id: 'p',
    ticketId: 'a',
    requestId: 'r',
    revision: 1,
    title: null,
    brief: null,
    steps: [],
    assumptions: [],
    willDo: null,
    planSteps: [],
    status: 'proposed',
    model: null,
    usage: null,
    createdAt: AT,
    approvedAt: null,
    ...more,
  })

/** A message from the agent, unless `more` changes the role. */
export const messageOf = (id: string, more: Partial<Message> = {}): Message =>
  MessageSchema.parse({
    id,
    ticketId: 'a',
    remoteId: `remote-${id}`,
    revision: 0,
    role: 'agent',
    text: null,
    question: null,
    answer: null,
    attachments: [],
    attachmentIds: [],
    createdAt: AT,
    ...more,
  })
