import { isDeepStrictEqual } from 'node:util'
import { UpdateTicketSchema } from '@plivan/contract/records/ticket-actions.ts'
import { CreateTicketSchema, ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { z } from 'zod'
import { expectLivePlan } from '../../billing/live-plan.ts'
import { expectRevision, refuse } from '../../http/refuse.ts'
import { secondsOf } from '../../library/stored-item.ts'
import type { Call, ServiceModule } from '../../module.ts'
import { readRequest } from '../../orders/read-request.ts'
import { whyFree, whyNoPaidChange, whyUnquoted } from '../../orders/why-impossible.ts'
import { orderedProduct, photosOfProduct } from '../../orders/wizard-order.ts'
import { productsOf } from '../../products/stored-product.ts'
import type { Store } from '../../store/store.ts'
import { usesPictureAsModel, pictureSent } from '../../words/picture-sent.ts'
import { boardOf, cardOf, expectTicket, snapshotOf } from '../answers.ts'
import { attachmentsOf, referenceAttachments, handOver } from '../attachments.ts'
import { wantsOtherPlace } from '../life/changing.ts'
import { nameFirstProduct } from '../name-first-product.ts'
import { newChat } from '../new-chat.ts'
import { expectPaid } from '../read-round.ts'
import { removeChat } from '../remove.ts'
import { orderOf, presentItem, startingPoint, withoutEdits } from '../starting-point.ts'
import type { TicketFile } from '../ticket-file.ts'
import type { TicketOffice } from '../ticket-office.ts'
import { ticketReadId } from '../unread.ts'

const FilterSchema = z.object({
  member: z.string().optional(),
  archived: z.stringbool().default(false),
})
const PageSchema = z.object({
  cursor: z.coerce.number().default(0),
  limit: z.coerce.number().int().min(1).max(1000).default(200),
})
const RevisionSchema = z.object({ revision: z.int().min(1) })

type TicketCall = Call & { param: (name: 'id') => string }

/** Routes that list, create, edit, archive and delete chats. */
export function boardRoutes({ service, work, wake }: TicketOffice): ServiceModule['routes'] {
  const { store, now } = service
  const find = (call: TicketCall) => expectTicket(store.get('tickets', call.param('id')), call)

  /** Moves a chat into the archive or out of it, unless the caller's copy is out of date. */
  function shelve(call: TicketCall, archive: boolean) {
    const file = find(call)
    const { revision } = call.body(RevisionSchema)
    if (revision < file.lastChange) expectRevision(file, revision)
    store.commit((change) =>
      work(change, (desk) => {
        if (archive) {
          desk.stopWorkInProgress(file.id)
          desk.giveBack(file.id)
        }
        const type = archive ? 'ticket.archived' : 'ticket.restored'
        const message = archive ? 'In the archive' : 'Back from the archive'
        const archivedAt = archive ? change.at : null
        desk.keep({ file: { ...desk.get(file.id), archivedAt }, news: [{ type, message }] })
      }),
    )
    return cardOf(service, call, file.id)
  }

  return {
    'GET /api/tickets'(call) {
      wake(call)
      return boardOf(service, call, call.query(FilterSchema))
    },
    'GET /api/events/snapshot': (call) => boardOf(service, call),
    /** The Library knows its chats by their `remoteId`. */
    'GET /api/tickets/:id'(call) {
      const id = call.param('id')
      const named = store.all('tickets').find(({ remoteId }) => remoteId === id)
      return snapshotOf(service, call, named?.id ?? id)
    },

    'POST /api/tickets'(call) {
      const asked = call.body(CreateTicketSchema)
      if (!asked.request.trim())
        refuse('VALIDATION', 'Write something first.', { field: 'request' })
      const { account, organization } = call
      const key = call.request.headers.get(ORDER_KEY_HEADER)
      const begun =
        key !== null &&
        store.all('tickets').find((file) => file.key === key && file.createdByUserId === account.id)
      if (begun) return cardOf(service, call, begun.id)
      const project = asked.projectId ? store.get('projects', asked.projectId) : undefined
      if (asked.projectId && project?.createdByUserId !== account.id) {
        refuse('NOT_FOUND', 'This project is not there any more.', { field: 'projectId' })
      }
      if (asked.autoExecute) expectLivePlan(organization, now())
      if (asked.autoExecute && !asked.recreate) expectChange(store, organization.id, asked)
      const product = orderedProduct(asked, productsOf(store, organization.id))
      if (!product) nameFirstProduct(store, organization.id, asked)
      const attachments = attachmentsOf(service, organization.id, asked.attachmentIds, asked)
      const id = store.commit((change) =>
        work(change, (desk) => {
          const filing = {
            id: change.newId('ticket'),
            number: desk.lastNumber(organization.id) + 1,
            organizationId: organization.id,
            userId: account.id,
            key,
            at: change.at,
            attachments: [...referenceAttachments(service, asked), ...attachments],
            told: orderOf(store, asked),
          }
          const from = startingPoint(store, organization.id, change.at, asked)
          const about = product && {
            photoProducts: photosOfProduct(product, attachments, change.at),
          }
          const file = { ...newChat(asked, filing), ...from, ...about }
          desk.keep({ file, news: [{ type: 'ticket.created', message: file.title }] })
          handOver(service, change, file, asked.attachmentIds)
          return file.id
        }),
      )
      return cardOf(service, call, id)
    },

    'PATCH /api/tickets/:id'(call) {
      const file = find(call)
      const { revision, base, ...edited } = call.body(UpdateTicketSchema)
      // Refuses an edit only if the edited fields have changed since, not if only the work has
      // progressed.
      if (!isDeepStrictEqual(editableOf(file), base)) expectRevision(file, revision)
      const news = [{ type: 'ticket.reordered' as const, message: edited.title }]
      store.commit((change) =>
        work(change, (desk) => desk.keep({ file: { ...file, ...edited }, news })),
      )
      return cardOf(service, call, file.id)
    },

    'DELETE /api/tickets/:id'(call) {
      const file = find(call)
      store.commit((change) => {
        work(change, (desk) => {
          desk.stop(file.id)
          desk.giveBack(file.id)
        })
        removeChat(store, change, file)
      })
    },

    'POST /api/tickets/:id/archive': (call) => shelve(call, true),
    'POST /api/tickets/:id/restore': (call) => shelve(call, false),

    'POST /api/tickets/:id/read'(call) {
      const { id } = find(call)
      store.commit((change) =>
        change.put('ticketReads', { id: ticketReadId(call.account.id, id), readAt: change.at }),
      )
    },

    'GET /api/tickets/:id/activity'(call) {
      const { id: ticketId } = find(call)
      const { cursor, limit } = call.query(PageSchema)
      const events = store
        .events()
        .filter(({ id, data }) => id > cursor && data.ticketId === ticketId)
        .slice(0, limit)
        .map(({ id, at, data }) => ({ id, ...data, at }))
      return { events }
    },
  }
}

const NO_MODEL =
  'I can put a photo into it, but not go by one. Take the photo out, or ask only to use it.'
const STAYS_PICTURE =
  'A change leaves this a picture. Ask for a video in a new chat, with your photo. It cost nothing.'
const FREE_ON_ORIGINAL =
  'That costs nothing: press “Remove music” on the original, then add the text again.'

/** Refuses a paid change to a Library item if it would change nothing or has a different price. */
function expectChange(
  store: Store,
  organizationId: string,
  { request, referenceAssetId = '', attachmentIds }: z.output<typeof CreateTicketSchema>,
) {
  const found = store.get('libraryItems', referenceAssetId)
  if (!found) return
  const item = withoutEdits(store, found)
  const isLogo = pictureSent(request) === 'logo'
  // "Another background" with a photo of that background
  const isModel = !isLogo && (usesPictureAsModel(request) || wantsOtherPlace(request))
  if (attachmentIds.length > 0 && isModel) refuse('CONFLICT', NO_MODEL)
  const isStill = item.media === 'image' && item.kind !== 'key_frames'
  const products = productsOf(store, organizationId)
  const wantsVideo = readRequest(request, { products }).jobs.some(({ media }) => media === 'video')
  if (attachmentIds.length > 0 && isStill && wantsVideo) refuse('CONFLICT', STAYS_PICTURE)
  const seconds = secondsOf(item)
  if (seconds) expectPaid(seconds, request, products)
  // Only films end with a logo.
  const isPictured = attachmentIds.length > 0 && (item.media === 'video' || !isLogo)
  const present = presentItem(store, item)
  const free = whyFree(request, products, present)
  const why = isPictured
    ? whyUnquoted(request)
    : (whyNoPaidChange(request, products, present) ??
      (free && found.textVersion ? FREE_ON_ORIGINAL : free))
  if (why) refuse('CONFLICT', why)
}

const editableOf = ({ title, priority, labels }: TicketFile) => ({ title, priority, labels })
