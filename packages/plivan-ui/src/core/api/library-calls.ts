import type { DownloadLibrary, ImportUpload } from '@plivan/contract/records/library-actions.ts'
import type { LibraryFacetQuery, LibraryQuery } from '@plivan/contract/records/library-query.ts'
import type { CreateTextVersion } from '@plivan/contract/records/library-text.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { type AttachLink, UploadSchema } from '@plivan/contract/records/upload.ts'
import { fillTemplate } from '@plivan/contract/routes.ts'
import { hashKey } from '@tanstack/react-query'
import { upload } from '../transport/call.ts'
import { withAdsOnly } from './query.ts'
import { readAnswer } from './read-answer.ts'
import { ask, orFind, orLook } from './request.ts'

// Most pages never make these calls, so their records load with the first one.
const libraryQuery = () => import('@plivan/contract/records/library-query.ts')
const library = () => import('@plivan/contract/records/library.ts')

/** Tells a result of a chat from its other versions and files. */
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

/** The item after a change of it. */
const changed = async (
  id: string,
  action: 'music' | 'text-versions/retry',
  isMade: (item: LibraryItem) => boolean,
  body?: unknown,
) =>
  orLook(
    ask((await library()).LibraryItemSchema, `POST /api/library/assets/:id/${action}`, {
      params: { id },
      body,
    }),
    () => item(id),
    isMade,
  )

const list = async (query: LibraryQuery, signal?: AbortSignal) =>
  ask((await library()).LibraryPageSchema, 'GET /api/library/assets', {
    query: withAdsOnly(query),
    signal,
  })

/** An item that was made just now. */
const findNewest = async (isMeant: (item: LibraryItem) => boolean) =>
  (await list({ adsOnly: false })).items.find(isMeant)

/** A server that tells no keys has made it if the same text has the same name. */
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
        query: withAdsOnly(query),
        signal,
      }),
    asset: item,
    /** The item that a chat's result became, or null. */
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
      orLook(
        ask((await library()).LibraryItemSchema, 'PATCH /api/library/assets/:id', {
          params: { id },
          body: { name },
        }),
        () => item(id),
        (found) => found.name === name,
      ),
    /** Files an item under a product, by its slug. */
    setProduct: async (id: string, product: string) =>
      orLook(
        ask((await library()).LibraryItemSchema, 'PATCH /api/library/assets/:id', {
          params: { id },
          body: { product },
        }),
        () => item(id),
        (found) => found.product === product,
      ),
    /** Gives the ads that were made from the item its present name. */
    renameAds: async (id: string) =>
      (await ask(
        (await library()).RenamedAdsSchema.nullish(),
        'POST /api/library/assets/:id/rename-ads',
        { params: { id } },
      )) ?? { failed: 0 },
    setMusic: (id: string, on: boolean) =>
      changed(id, 'music', ({ music }) => (music !== 'removed') === on, { on }),
    setVersion: async (id: string, version: number) =>
      orLook(
        ask(
          (await library()).LibraryItemSchema,
          'POST /api/library/assets/:id/versions/:version/use',
          { params: { id, version } },
        ),
        () => item(id),
        (found) => found.version === version,
      ),
    /** The same key makes one version, however often it is sent. */
    createTextVersion: async (id: string, body: CreateTextVersion, saveKey: string) =>
      orFind(
        ask((await library()).LibraryItemSchema, 'POST /api/library/assets/:id/text-versions', {
          params: { id },
          body,
          headers: { [ORDER_KEY_HEADER]: saveKey },
        }),
        () => findTextVersion(id, body, saveKey),
      ),
    /** For a save without an answer, which may have made the version. */
    findTextVersion,
    retryTextVersion: (id: string) =>
      changed(id, 'text-versions/retry', ({ textVersion }) => textVersion?.status !== 'failed'),

    /** Where the bytes of an item are; fetched through the transport. */
    filePath: (id: string) => fillTemplate('/api/library/assets/:id/file', { id }),
    /** One file to save for the items; an archive may be given a folder and an order. */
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
      orFind(
        ask((await library()).LibraryItemSchema, 'POST /api/uploads/:id/library', {
          params: { id },
          body,
        }),
        () => findUpload(({ variantId }) => variantId === id),
      ),
    /** What a file has become in the Library, for another try after one without an answer. */
    findInLibrary: findUpload,
  },
}
