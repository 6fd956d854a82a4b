import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import type { z } from 'zod'
import { type TicketFile, withMessage } from './ticket-file.ts'

const TITLE_MAX = 90

type NewChat = Partial<z.output<typeof CreateTicketSchema>> & { request: string }

interface Filing {
  id: string
  number: number
  organizationId: string
  userId: string | null
  /** Identifies the order that begins the chat. */
  key?: string | null
  at: string
  attachments?: MessageAttachment[]
  /** Answers for the planner that come with the request. */
  told?: JsonObject
}

export function newChat(asked: NewChat, filing: Filing): TicketFile {
  const { id, number, organizationId, userId, key, at, attachments = [], told = {} } = filing
  const { request, chatProduct, adChange, attachmentIds = [] } = asked
  const file: TicketFile = {
    id,
    number,
    organizationId,
    remoteId: `remote-${id}`,
    title: asked.title?.trim() || titleOf(request),
    priority: asked.priority ?? 'medium',
    labels: asked.labels ?? [],
    position: number,
    autoExecute: asked.autoExecute ?? false,
    kind: adChange ? 'ad_change' : null,
    adChange: adChange ?? null,
    params: {},
    laterAt: null,
    planApprovedAt: null,
    execution: IDLE_EXECUTION,
    variants: [],
    parentRemoteId: null,
    jobIndex: null,
    jobs: [],
    archivedAt: null,
    createdByUserId: userId,
    projectId: asked.projectId ?? null,
    referenceAsset: null,
    lastChange: 1,
    ...(asked.source && { source: asked.source }),
    ...(key && { key }),
    photoProducts: chatProduct ? [{ key: null, number: null, ...chatProduct, at }] : [],
    requests: [
      {
        id: `${id}-request-1`,
        ticketId: id,
        revision: 1,
        kind: 'initial',
        text: request,
        attachmentIds,
        answers: told,
        // A change to an ad needs no plan.
        analysisState: adChange ? 'ready' : 'pending',
        analysisError: null,
        analysisRevision: 0,
        createdAt: at,
        updatedAt: at,
      },
    ],
    plans: [],
    messages: [],
    results: [],
  }
  return withMessage(file, at, { role: 'user', text: request, attachments, attachmentIds })
}

function titleOf(request: string) {
  const [sentence = request] = request.trim().split(/(?<=[.!?])\s|\n/)
  return sentence.length > TITLE_MAX ? `${sentence.slice(0, TITLE_MAX - 1).trimEnd()}…` : sentence
}
