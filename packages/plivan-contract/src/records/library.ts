import { z } from 'zod'
import { FollowedAdSchema, MadeSchema } from './followed-ad.ts'
import { LibraryTextVersionSchema } from './library-text.ts'
import { LIBRARY_CAPTIONS, LIBRARY_MUSIC_STATES } from './media-states.ts'
import { CountSchema, ISO } from './shared.ts'
import { VARIANT_STATUSES } from './variant.ts'

export const LIBRARY_MEDIA_TYPES = ['image', 'image_ad', 'video'] as const
/** Which file of a render the item is. */
export const LIBRARY_ASSET_KEYS = ['image', 'scene', 'overlay', 'video'] as const
/** The review state of the render. */
export const LIBRARY_VERDICTS = VARIANT_STATUSES
/** Items with these verdicts are only listed on request. */
export const LIBRARY_REJECTED_VERDICTS = ['declined', 'skipped', 'failed'] as const
export const LIBRARY_SOURCES = ['run', 'upload'] as const
/** Whether an item is an ad, an uploaded file or a set of key frames. */
export const LIBRARY_KINDS = ['ad', 'upload', 'key_frames'] as const
export const LIBRARY_ITEM_VERSION_MAX = 999_999_999

const AddressSchema = z.string().min(1)
const VersionSchema = z.int().min(1).max(LIBRARY_ITEM_VERSION_MAX)
const PixelsSchema = z.int().positive()

export const LibraryVersionSchema = z.object({
  id: z.string().min(1).optional(),
  version: VersionSchema,
  fromVersion: VersionSchema.nullish(),
  url: AddressSchema,
  thumbnailUrl: z.string().nullable(),
  durationMs: PixelsSchema.nullish(),
  createdAt: ISO,
  /** A member's account id, "me", or a name to show as it is. */
  createdBy: z.string().nullable(),
  /** Whether this version is in use. */
  current: z.boolean(),
})

export const LibraryFrameSchema = z.object({ index: z.int().min(1), url: AddressSchema })

/** A render of a run, or a file that an operator uploaded. */
export const LibraryItemSchema = z.object({
  id: z.string().min(1),
  /** The chat's `remoteId`; null once the chat was deleted. */
  ticketId: z.string().nullable(),
  ticketTitle: z.string().default(''),
  runId: z.string(),
  variantId: z.string(),
  name: z.string(),
  /** A product's slug or a free name; empty for none. */
  product: z.string().default(''),
  /** When it is missing, `product` identifies the product. */
  productId: z.string().nullish(),
  projectId: z.string().nullish(),
  castId: z.string().nullish(),
  castName: z.string().nullish(),
  type: z.enum(LIBRARY_MEDIA_TYPES),
  media: z.enum(['image', 'video']),
  assetKey: z.enum(LIBRARY_ASSET_KEYS),
  version: VersionSchema,
  url: AddressSchema,
  posterUrl: z.string().nullable(),
  concept: z.string().nullable(),
  verdict: z.enum(LIBRARY_VERDICTS).default('done'),
  theme: z.string().nullish(),
  /** Such as "1:1". */
  aspect: z.string().nullish(),
  width: PixelsSchema.nullish(),
  height: PixelsSchema.nullish(),
  durationMs: PixelsSchema.nullish(),
  source: z.enum(LIBRARY_SOURCES).optional(),
  kind: z.enum(LIBRARY_KINDS).optional(),
  /** The pictures of a "key_frames" item. */
  frames: z.array(LibraryFrameSchema).optional(),
  /** The id of the video or image type. */
  format: z.string().nullish(),
  caption: z.enum(LIBRARY_CAPTIONS).optional(),
  music: z.enum(LIBRARY_MUSIC_STATES).optional(),
  textVersion: LibraryTextVersionSchema.optional(),
  /** The spoken words. */
  script: z.string().nullish(),
  createdBy: z.string().nullish(),
  followed: FollowedAdSchema.nullish(),
  made: MadeSchema.nullish(),
  versions: z.array(LibraryVersionSchema).default([]),
  /** The approved version, which remains valid while a newer one waits for review. */
  approvedVersion: VersionSchema.nullish(),
  createdAt: ISO,
  updatedAt: ISO,
})

export const LibraryPageSchema = z.object({
  items: z.array(LibraryItemSchema),
  hasNextPage: z.boolean().default(false),
  /** Passed as `after`, it requests the next page. Null on an empty page. */
  endCursor: z.string().nullable(),
  /** The number of items on all pages. Missing from older servers. */
  total: CountSchema.nullish(),
  // Each is false when the server had to ignore that part of the query.
  textVersionSupported: z.boolean().optional(),
  createdByMeSupported: z.boolean().optional(),
  createdBySupported: z.boolean().optional(),
  archivedSupported: z.boolean().optional(),
})

/** Where to download the chosen items: one file, or an archive requested with `ticket`. */
export const LibraryDownloadSchema = z.object({
  kind: z.enum(['file', 'zip']),
  path: z.string(),
  filename: z.string(),
  ticket: z.string().nullish(),
  count: CountSchema,
})

/** The result of renaming the published ads of an item. */
export const RenamedAdsSchema = z.object({ failed: CountSchema, reason: z.string().nullish() })

export type LibraryItem = z.infer<typeof LibraryItemSchema>
export type LibraryVersion = z.infer<typeof LibraryVersionSchema>
export type LibraryFrame = z.infer<typeof LibraryFrameSchema>
export type LibraryPage = z.infer<typeof LibraryPageSchema>
export type LibraryVerdict = LibraryItem['verdict']
export type LibraryKind = (typeof LIBRARY_KINDS)[number]
export type LibraryMediaType = LibraryItem['type']
export type LibraryDownload = z.infer<typeof LibraryDownloadSchema>
export type RenamedAds = z.infer<typeof RenamedAdsSchema>
