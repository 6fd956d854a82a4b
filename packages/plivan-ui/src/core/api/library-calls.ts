import type { DownloadLibrary, ImportUpload } from '@plivan/contract/records/library-actions.ts'
import type { LibraryFacetQuery, LibraryQuery } from '@plivan/contract/records/library-query.ts'
import type { CreateTextVersion } from '@plivan/contract/records/library-text.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { type AttachLink, UploadSchema } from '@plivan/contract/records/upload.ts'
import { fillTemplate } from '@plivan/contract/routes.ts'
import { hashKey } from '@tanstack/react-query'
import { upload } from '../transport/call.ts'
import { withExplicitAdsOnly } from './query.ts'
import { readAnswer } from './read-answer.ts'
import { ask, recoverCreated, recoverAnswer } from './request.ts'

// Most pages never make these calls, so their schemas are loaded with the first call.
const libraryQuery = () => import('@plivan/contract/records/library-query.ts')
const library = () => import('@plivan/contract/records/library.ts')

/** Identifies one file of a chat's result, in one of its versions. */
interface VariantFile {
  /** The chat's `remoteId`. */
  ticket: string | null
  media: 'image' | 'video'
  url: string | null
  version: number
}

const item = async (id: string, signal?: AbortSignal) =>
  ask((await library()).LibraryItemSchema, 'GET /api/library/assets/:id', {
    params: { id },
    signal,
  })

/** Changes an item and returns the changed item. */
const changed = async (
  id: string,
  action: 'music' | 'text-versions/retry',
  isMade: (item: LibraryItem) => boolean,
  body?: unknown,
) =>
  recoverAnswer(
    ask((await library()).LibraryItemSchema, `POST /api/library/assets/:id/${action}`, {
      params: { id },
      body,
    }),
    () => item(id),
    isMade,
  )

const list = async (query: LibraryQuery, signal?: AbortSignal) =>
  ask((await library()).LibraryPageSchema, 'GET /api/library/assets', {
    query: withExplicitAdsOnly(query),
    signal,
  })

/** Finds the newest matching item. */
const findNewest = async (isMeant: (item: LibraryItem) => boolean) =>
  (await list({ adsOnly: false })).items.find(isMeant)

/** Finds the version that a save created. If the server sends no keys, matches by name and text. */
const findTextVersion = (
  from: string,
  { name, layers, edits }: CreateTextVersion,
  saveKey: string,
) => {
  // A server may keep the fields of a layer in another order.
  const drawn = hashKey([layers, edits])
  return findNewest(({ name: given, textVersion }) => {
    if (textVersion?.key) return textVersion.key === saveKey
    return (
      given === name &&
      textVersion?.from === from &&
      hashKey([textVersion.layers, textVersion.edits]) === drawn
    )
  })
}

const findUpload = (isMeant: (item: LibraryItem) => boolean) =>
  findNewest((item) => item.source === 'upload' && isMeant(item))

export const libraryCalls = {
  library: {
    list,
    facets: async (query: LibraryFacetQuery, signal?: AbortSignal) =>
      ask((await libraryQuery()).LibraryFacetsSchema, 'GET /api/library/facets', {
        query: withExplicitAdsOnly(query),
        signal,
      }),
    asset: item,
    /** Returns the Library item of a chat's result, or null. */
    ofVariant: async (
      id: string,
      { ticket, media, url, version }: VariantFile,
      signal?: AbortSignal,
    ) =>
      (await ask((await library()).LibraryItemSchema.nullish(), 'GET /api/library/variants/:id', {
        params: { id },
        query: { ticket, media, url, version },
        signal,
      })) ?? null,

    rename: async (id: string, name: string) =>
      recoverAnswer(
        ask((await library()).LibraryItemSchema, 'PATCH /api/library/assets/:id', {
          params: { id },
          body: { name },
        }),
        () => item(id),
        (found) => found.name === name,
      ),
    /** Assigns an item to a product, by the product's slug. */
    setProduct: async (id: string, product: string) =>
      recoverAnswer(
        ask((await library()).LibraryItemSchema, 'PATCH /api/library/assets/:id', {
          params: { id },
          body: { product },
        }),
        () => item(id),
        (found) => found.product === product,
      ),
    /** Renames the ads that were made from an item to the item's current name. */
    renameAds: async (id: string) =>
      (await ask(
        (await library()).RenamedAdsSchema.nullish(),
        'POST /api/library/assets/:id/rename-ads',
        { params: { id } },
      )) ?? { failed: 0 },
    setMusic: (id: string, on: boolean) =>
      changed(id, 'music', ({ music }) => (music !== 'removed') === on, { on }),
    setVersion: async (id: string, version: number) =>
      recoverAnswer(
        ask(
          (await library()).LibraryItemSchema,
          'POST /api/library/assets/:id/versions/:version/use',
          { params: { id, version } },
        ),
        () => item(id),
        (found) => found.version === version,
      ),
    /** Sending the same key again does not create a second version. */
    createTextVersion: async (id: string, body: CreateTextVersion, saveKey: string) =>
      recoverCreated(
        ask((await library()).LibraryItemSchema, 'POST /api/library/assets/:id/text-versions', {
          params: { id },
          body,
          headers: { [ORDER_KEY_HEADER]: saveKey },
        }),
        () => findTextVersion(id, body, saveKey),
      ),
    /** Finds the version created by a save that got no answer. */
    findTextVersion,
    retryTextVersion: (id: string) =>
      changed(id, 'text-versions/retry', ({ textVersion }) => textVersion?.status !== 'failed'),

    /** The path of an item's file, which is fetched through the transport. */
    filePath: (id: string) => fillTemplate('/api/library/assets/:id/file', { id }),
    /** Returns one download for all the items. `packing` can set an archive's folder and order. */
    download: async (
      ids: string[],
      { signal, ...packing }: Omit<DownloadLibrary, 'ids'> & { signal?: AbortSignal } = {},
    ) =>
      ask((await library()).LibraryDownloadSchema, 'POST /api/library/download', {
        body: { ids, ...packing },
        signal,
      }),
  },

  uploads: {
    file: async (file: File, onProgress?: (percent: number) => void) =>
      readAnswer(UploadSchema, await upload(file, onProgress), 'POST /api/uploads'),
    /** Attaches a web page or a video by its address. */
    link: (body: AttachLink) => ask(UploadSchema, 'POST /api/uploads/url', { body }),
    /** Copies an uploaded file into the Library. */
    library: async (id: string, body: ImportUpload) =>
      recoverCreated(
        ask((await library()).LibraryItemSchema, 'POST /api/uploads/:id/library', {
          params: { id },
          body,
        }),
        () => findUpload(({ variantId }) => variantId === id),
      ),
    /**
     * Finds the item made from an uploaded file. Call this before retrying an import that got no
     * answer.
     */
    findInLibrary: findUpload,
  },
}
