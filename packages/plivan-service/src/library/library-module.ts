import { ImportUploadSchema } from '@plivan/contract/records/library-actions.ts'
import { LibraryFacetsQuery, LibraryListQuery } from '@plivan/contract/records/library-query.ts'
import type { LibraryPage } from '@plivan/contract/records/library.ts'
import { z } from 'zod'
import type { FilmStudio } from '../films/film-studio.ts'
import type { Call, ServiceModule } from '../module.ts'
import { productsOf } from '../products/stored-product.ts'
import type { Stored } from '../store/tables.ts'
import type { TicketOffice } from '../tickets/ticket-office.ts'
import { filmLength } from '../uploads/film-length.ts'
import { expectUpload } from '../uploads/stored-upload.ts'
import { downloadRoutes } from './download/download-routes.ts'
import { facetsOf } from './facets.ts'
import { findItems, type FilterContext } from './filter-items.ts'
import { findResult } from './find-result.ts'
import { itemFromUpload } from './item-from-upload.ts'
import { itemRoutes } from './item-routes.ts'
import { libraryControls } from './library-controls.ts'
import { pageOf } from './page-of-items.ts'
import { seedLibrary } from './seed-library.ts'
import { expectItem, itemAnswer, itemsOf, putItem } from './stored-item.ts'
import { drawTextVersions } from './text-versions/drawing.ts'
import { textRoutes } from './text-versions/text-routes.ts'

const ResultFileSchema = z.object({
  ticket: z.string().optional(),
  media: z.enum(['image', 'video']).optional(),
  url: z.string().optional(),
  version: z.coerce.number().optional(),
})

/**
 * Manages the Library: all results of the organisation's chats, and the uploads that were added to
 * it.
 */
export function createLibraryModule(office: TicketOffice, studio?: FilmStudio): ServiceModule {
  const { service } = office
  const { store, now } = service

  function surroundingsOf({ account, organization }: Call): FilterContext {
    const own = store.all('tickets').filter((file) => file.organizationId === organization.id)
    const remoteIdsOf = (fits: (file: Stored<'tickets'>) => boolean) =>
      new Set(own.filter(fits).map(({ remoteId }) => remoteId))
    return {
      accountId: account.id,
      archivedAt: new Map(own.map(({ remoteId, archivedAt }) => [remoteId, archivedAt])),
      atReview: remoteIdsOf(
        ({ execution, createdByUserId }) =>
          execution.status === 'waiting_review' && createdByUserId === account.id,
      ),
      productNames: new Map(
        productsOf(store, organization.id).map(({ slug, name }) => [slug, name]),
      ),
    }
  }

  return {
    name: 'library',
    records: { edition: 2, tables: ['libraryItems'], madeFrom: ['tickets'] },
    seed: (change) => seedLibrary(service, change),
    // Without a studio, text versions remain unfinished until a call under "/control" completes
    // them.
    ...(studio && { start: () => drawTextVersions(store, studio) }),
    controls: libraryControls(service),
    routes: {
      ...itemRoutes(office),
      ...textRoutes(service),
      ...downloadRoutes(service),

      'GET /api/library/assets'(call): LibraryPage {
        const query = call.query(LibraryListQuery)
        const found = findItems(itemsOf(store, call.organization.id), query, surroundingsOf(call))
        const page = pageOf(found, query)
        return {
          ...page,
          items: page.items.map(itemAnswer),
          total: found.length,
          textVersionSupported: true,
          createdByMeSupported: true,
          createdBySupported: true,
          archivedSupported: true,
        }
      },
      'GET /api/library/facets'(call) {
        const { id } = call.organization
        const query = call.query(LibraryFacetsQuery)
        const { today = new Date(now()).toISOString().slice(0, 10) } = query
        const products = productsOf(store, id)
        return facetsOf(itemsOf(store, id), query, surroundingsOf(call), { products, today })
      },
      'GET /api/library/assets/:id': (call) =>
        itemAnswer(expectItem(store, call, call.param('id'))),

      /** Returns null if the result has no row. */
      'GET /api/library/variants/:id'({ organization, param, query }) {
        const wanted = { ...query(ResultFileSchema), variantId: param('id') }
        const row = findResult(itemsOf(store, organization.id), wanted)
        return row ? itemAnswer(row) : null
      },

      async 'POST /api/uploads/:id/library'({ account, organization, param, body }) {
        const upload = expectUpload(store, organization.id, param('id'), 'id')
        const item = itemFromUpload(upload, body(ImportUploadSchema), account.id)
        if (upload.file && item.media === 'video') {
          item.durationMs = await filmLength(service.files.pathOf(upload.file.name))
        }
        return itemAnswer(
          store.commit((change) => putItem(change, { ...item, id: change.newId('asset') })),
        )
      },
    },
  }
}
