import { type LibraryItem, LibraryItemSchema } from '@plivan/contract/records/library.ts'

const AT = '2026-11-04T12:00:00Z'

/** A finished video of a run. */
export const libraryItemOf = (id: string, more: Partial<LibraryItem> = {}): LibraryItem =>
  LibraryItemSchema.parse({
    id,
    ticketId: 'chat',
    ticketTitle: '',
    runId: 'run',
    variantId: id,
    name: id,
    product: '',
    type: 'video',
    media: 'video',
    assetKey: 'video',
    version: 1,
    url: `https://files.example/${id}.mp4`,
    posterUrl: null,
    concept: null,
    verdict: 'approved',
    createdAt: AT,
    updatedAt: AT,
    ...more,
  })
