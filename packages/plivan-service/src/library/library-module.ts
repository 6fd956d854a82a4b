import { LIBRARY_ASSET_CHANGED_EVENT } from '@plivan/contract/events.ts'
import {
  ImportUploadSchema,
  RenameLibraryItemSchema,
  SwitchMusicSchema,
} from '@plivan/contract/records/library-actions.ts'
import { LibraryFacetsQuery, LibraryListQuery } from '@plivan/contract/records/library-query.ts'
import type { LibraryPage } from '@plivan/contract/records/library.ts'
import { z } from 'zod'
import { fileAnswer } from '../http/file-answer.ts'
import { refuse } from '../http/refuse.ts'
import { mimeOf } from '../media/mimes.ts'
import type { Call, ServiceModule } from '../module.ts'
import { productsOf } from '../products/stored-product.ts'
import type { Stored } from '../store/tables.ts'
import { filmWithMusic } from '../tickets/music.ts'
import type { TicketOffice } from '../tickets/ticket-office.ts'
import { expectUpload } from '../uploads/stored-upload.ts'
import { facetsOf } from './facets.ts'
import { findItems, pageOf, type Surroundings } from './find-items.ts'
import { itemFromUpload } from './item-from-upload.ts'
import { itemAnswer, itemsOf, type StoredItem } from './stored-item.ts'

const VariantFileSchema = z.object({
  ticket: z.string().optional(),
  media: z.enum(['image', 'video']).optional(),
  url: z.string().optional(),
  version: z.coerce.number().optional(),
})

type ItemCall = Call & { param: (name: 'id') => string }

/** The Library: all results of the organisation's chats, and the uploads that were added to it. */
export function createLibraryModule({ service, work }: TicketOffice): ServiceModule {
  const { store, files } = service

  function surroundingsOf({ account, organization }: Call): Surroundings {
    const own = store.all('tickets').filter((file) => file.organizationId === organization.id)
    const remoteIdsOf = (fits: (file: Stored<'tickets'>) => boolean) =>
      new Set(own.filter(fits).map(({ remoteId }) => remoteId))
    return {
      accountId: account.id,
      archivedChats: remoteIdsOf(({ archivedAt }) => archivedAt !== null),
      atReview: remoteIdsOf(({ execution }) => execution.status === 'waiting_review'),
    }
  }

  function find({ organization, param }: ItemCall) {
    const item = store.get('libraryItems', param('id'))
    if (item?.organizationId === organization.id) return item
    return refuse('NOT_FOUND', 'This is not in the Library any more.')
  }

  /** Stores the changed row and tells the pages to read it again. */
  const keep = (item: StoredItem) =>
    itemAnswer(
      store.commit((change) => {
        const news = { id: item.id, textStatus: null }
        change.signal(item.organizationId, LIBRARY_ASSET_CHANGED_EVENT, news)
        return change.put('libraryItems', item)
      }),
    )

  /** The ticket of the row's result, as long as no newer run has replaced the result there. */
  const ticketOf = ({ ticketId, variantId }: StoredItem) =>
    store
      .all('tickets')
      .find(({ remoteId, variants }) =>
        remoteId === ticketId ? variants.some(({ id }) => id === variantId) : false,
      )

  return {
    name: 'library',
    routes: {
      'GET /api/library/assets'(call): LibraryPage {
        const query = call.query(LibraryListQuery)
        const found = findItems(itemsOf(store, call.organization.id), query, surroundingsOf(call))
        const page = pageOf(found, query)
        return {
          ...page,
          items: page.items.map(itemAnswer),
          total: found.length,
          textVersionSupported: false,
          createdByMeSupported: true,
          createdBySupported: true,
          archivedSupported: true,
        }
      },
      'GET /api/library/facets'(call) {
        const { id } = call.organization
        const query = call.query(LibraryFacetsQuery)
        return facetsOf(itemsOf(store, id), query, surroundingsOf(call), productsOf(store, id))
      },
      'GET /api/library/assets/:id': (call) => itemAnswer(find(call)),
      'GET /api/library/assets/:id/file'(call) {
        const name = files.nameAt(find(call).url) ?? ''
        return fileAnswer(call.request, files.pathOf(name), mimeOf(name))
      },
      /** Answers null when the result has no row. */
      'GET /api/library/variants/:id'({ organization, param, query }) {
        const { url, version } = query(VariantFileSchema)
        const row = itemsOf(store, organization.id).find(
          ({ variantId }) => variantId === param('id'),
        )
        const isMeant = row && (!url || row.url === url || row.version === version)
        return isMeant ? itemAnswer(row) : null
      },

      'PATCH /api/library/assets/:id'(call) {
        const item = find(call)
        const { name } = call.body(RenameLibraryItemSchema)
        const ticket = ticketOf(item)
        if (ticket) {
          store.commit((change) =>
            work(change, (desk) => desk.renameResult(ticket.id, item.variantId, name)),
          )
        }
        return keep({ ...find(call), givenName: name })
      },
      'POST /api/library/assets/:id/music'(call) {
        const item = find(call)
        const { on } = call.body(SwitchMusicSchema)
        if ((item.music ?? 'none') === 'none') refuse('CONFLICT', 'There is no music in this.')
        const ticket = ticketOf(item)
        if (ticket) {
          store.commit((change) =>
            work(change, (desk) => desk.switchMusic(ticket.id, item.variantId, on)),
          )
          return keep(find(call))
        }
        const url = filmWithMusic(files, item.url, on) ?? item.url
        return keep({ ...item, url, music: on ? 'on' : 'removed' })
      },
      'POST /api/library/assets/:id/versions/:version/use'(
        call: Call & { param: (name: 'id' | 'version') => string },
      ) {
        const item = find(call)
        const wanted = item.versions.find(
          ({ version }) => version === Number(call.param('version')),
        )
        if (!wanted) return refuse('NOT_FOUND', 'This version is not there any more.')
        const versions = item.versions.map((entry) => ({ ...entry, current: entry === wanted }))
        const { version, url, thumbnailUrl: posterUrl } = wanted
        return keep({ ...item, version, url, posterUrl: item.posterUrl && posterUrl, versions })
      },

      'POST /api/uploads/:id/library'({ account, organization, param, body }: ItemCall) {
        const upload = expectUpload(store, organization.id, param('id'), 'id')
        const item = itemFromUpload(upload, body(ImportUploadSchema), account.id)
        return itemAnswer(
          store.commit((change) =>
            change.put('libraryItems', { ...item, id: change.newId('asset') }),
          ),
        )
      },
    },
  }
}
