import { ActivitySchema } from '@plivan/contract/events.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import {
  type SetState,
  StateEntriesSchema,
  type StateEntry,
  StateEntrySchema,
  type StateScope,
} from '@plivan/contract/records/state.ts'
import {
  type AnswerTicket,
  type ChangeDelivered,
  type ChoosePhotoProduct,
  type ReadRound,
  type ReviewVariants,
  RoundReadingSchema,
  type StartRound,
  type TicketMessage,
  type UpdateTicket,
} from '@plivan/contract/records/ticket-actions.ts'
import { type CreateTicket, ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { TicketSnapshotSchema, TicketSummarySchema } from '@plivan/contract/records/ticket.ts'
import { UploadSchema } from '@plivan/contract/records/upload.ts'
import type { RouteName } from '@plivan/contract/routes.ts'
import { isPlivanApiError, isNotFound } from '../errors/api-error.ts'
import { createSignal } from '../signal.ts'
import { untilUserChanges } from '../transport/call.ts'
import { type HeldCards, readBoard } from './read-board.ts'
import { removed } from './removed.ts'
import { ask, recoverCreated, recoverAnswer, request } from './request.ts'

export interface BoardFilter {
  /** Only the tickets that this account created. */
  member?: string | undefined
  /** Reads the archive instead of the board. */
  archived?: boolean | undefined
}

type ActionOf<Name> = Name extends `POST /api/tickets/:id/${infer Action}` ? Action : never
type TicketAction = Exclude<ActionOf<RouteName>, `${string}:${string}`>

const conflicts = createSignal<string>()

/** Fires with the id of a ticket that refused an action because the page showed an older state. */
export const onTicketConflict = conflicts.subscribe

/** Servers return these in any order. The pages expect the newest last. */
const SnapshotSchema = TicketSnapshotSchema.transform((snapshot) => ({
  ...snapshot,
  requests: snapshot.requests.toSorted((a, b) => a.revision - b.revision),
  plans: snapshot.plans.toSorted((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt)),
  results: snapshot.results.toSorted((a, b) => a.revision - b.revision),
}))

const read = (id: string) => ask(SnapshotSchema, 'GET /api/tickets/:id', { params: { id } })

/** Nearly every action on a ticket returns the full updated ticket. */
async function act(id: string, action: TicketAction, body?: unknown) {
  try {
    const answer = ask(SnapshotSchema, `POST /api/tickets/:id/${action}`, {
      params: { id },
      body,
    })
    return await recoverAnswer(answer, () => read(id))
  } catch (error) {
    if (isPlivanApiError(error) && error.status === 409) conflicts.emit(id)
    throw error
  }
}

/** Returns the same objects for cards in `held` that did not change. */
const boardIn = async (answer: Promise<unknown>, held?: HeldCards) =>
  untilUserChanges(readBoard(await answer, held))

const list = ({ member, archived }: BoardFilter = {}, held?: HeldCards) =>
  boardIn(request('GET /api/tickets', { query: { archived, member } }), held)

const cardOf = async (id: string, filter?: BoardFilter) =>
  (await list(filter)).tickets.find((card) => card.id === id)

const shelve = (id: string, action: 'archive' | 'restore', revision: number) =>
  recoverCreated(
    ask(TicketSummarySchema, `POST /api/tickets/:id/${action}`, {
      params: { id },
      body: { revision },
    }),
    () => cardOf(id, { archived: action === 'archive' }),
  )

const tickets = {
  list,
  /** `key` identifies the order, so that sending it again does not create a second ticket. */
  create: (body: CreateTicket, key: string) =>
    ask(TicketSummarySchema, 'POST /api/tickets', { body, headers: { [ORDER_KEY_HEADER]: key } }),
  get: read,
  update: (id: string, body: UpdateTicket) =>
    recoverAnswer(
      ask(TicketSummarySchema, 'PATCH /api/tickets/:id', { params: { id }, body }),
      () => cardOf(id),
    ),
  remove: (id: string) =>
    removed(request('DELETE /api/tickets/:id', { params: { id } }), () =>
      read(id).then(
        () => true,
        (error: unknown) => !isNotFound(error),
      ),
    ),
  archive: (id: string, revision: number) => shelve(id, 'archive', revision),
  restore: (id: string, revision: number) => shelve(id, 'restore', revision),

  answer: (id: string, body: AnswerTicket) => act(id, 'answer', body),
  message: (id: string, body: TicketMessage) => act(id, 'messages', body),
  retryAnalysis: (id: string) => act(id, 'analysis/retry'),
  abort: (id: string) => act(id, 'abort'),
  pause: (id: string) => act(id, 'pause'),
  dequeue: (id: string) => act(id, 'dequeue'),
  dismiss: (id: string) => act(id, 'dismiss'),
  execute: (id: string, mode = 'run') => act(id, 'execute', { mode }),
  approvePlan: (id: string, mode = 'approve_run') => act(id, 'plan/approve', { mode }),
  /** Postpones the plan, which stays ready to run. */
  later: (id: string) => act(id, 'later'),
  laterUndo: (id: string) => act(id, 'later/undo'),
  /** Makes planned videos again. `videos` holds the `index` of each. */
  makeAgain: (id: string, videos: number[]) => act(id, 'make-again', { videos }),
  photoProduct: (id: string, body: ChoosePhotoProduct) => act(id, 'photo-product', body),
  /** Turns an attachment of a chat into an upload that a new chat can use. */
  attachmentUpload: (id: string, key: string) =>
    ask(UploadSchema, 'POST /api/tickets/:id/attachments/:key/upload', { params: { id, key } }),

  round: {
    /** Asks the server how to read the operator's message, for example as notes or as a new round. */
    read: (id: string, body: ReadRound) =>
      ask(RoundReadingSchema, 'POST /api/tickets/:id/round/read', { params: { id }, body }),
    start: (id: string, body: StartRound) => act(id, 'round', body),
  },
  delivered: {
    change: (id: string, body: ChangeDelivered) => act(id, 'delivered/change', body),
  },
  variants: {
    approve: (id: string, body: ReviewVariants) => act(id, 'variants/approve', body),
    decline: (id: string, body: ReviewVariants) => act(id, 'variants/decline', body),
    skip: (id: string, body: ReviewVariants) => act(id, 'variants/skip', body),
    retry: (id: string, body: { variantIds: string[] }) => act(id, 'variants/retry', body),
    setMusic: (id: string, variantId: string, on: boolean) =>
      recoverAnswer(
        ask(SnapshotSchema, 'POST /api/tickets/:id/variants/:variantId/music', {
          params: { id, variantId },
          body: { on },
        }),
        () => read(id),
      ),
  },
}

export const ticketCalls = {
  tickets,
  /** The ticket's stored events after the cursor. */
  activity: (id: string, cursor: number, limit: number) =>
    ask(ActivitySchema, 'GET /api/tickets/:id/activity', {
      params: { id },
      query: { cursor, limit },
    }),
  markRead: (id: string) => request('POST /api/tickets/:id/read', { params: { id } }),
  events: {
    /** Reads the whole board, for a page that missed events. */
    snapshot: (held?: HeldCards) => boardIn(request('GET /api/events/snapshot'), held),
  },
  /** Small values that the server stores for the pages. */
  state: {
    list: (scope: StateScope, keys: readonly string[]) =>
      ask(StateEntriesSchema, 'GET /api/state', { query: { scope, keys: keys.join(',') } }),
    /** With an expected version, the write fails if the slot has changed since. */
    set: (scope: StateScope, key: string, value: Json, expectedVersion?: number) =>
      recoverAnswer(
        ask(StateEntrySchema, 'PUT /api/state/:scope/:key', {
          params: { scope, key },
          body: { value, expectedVersion } satisfies SetState,
        }),
        async (): Promise<StateEntry> => ({ key, value }),
      ),
  },
}
