import { z } from 'zod'
import { LIBRARY_ASSET_ID } from './ids.ts'
import { LIBRARY_MEDIA_TYPES } from './library.ts'
import { BooleanQuery, CountSchema } from './shared.ts'

export const LIBRARY_PAGE_DEFAULT = 40
export const LIBRARY_PAGE_MAX = 100
/** The most pages that a feed loads automatically while the operator scrolls. */
export const LIBRARY_AUTOLOAD_PAGES = 15
export const LIBRARY_CURSOR_MAX = 2048
export const LIBRARY_SEARCH_MAX = 200
/** Room for fifty account ids. */
export const LIBRARY_CREATED_BY_MAX = 4000

export const LIBRARY_SORTS = ['newest', 'product'] as const
/** The values of the status filter. All but the last are shown by default. */
export const LIBRARY_STATUSES = ['review', 'generating', 'ready', 'draft', 'rejected'] as const

/** The presets of the date filter, and how many days each covers, including the current day. */
export const LIBRARY_DATE_PRESET_DAYS = { today: 1, week: 7, month: 30, quarter: 90 } as const

/** In the product filter: the creatives without a product. */
export const LIBRARY_PRODUCT_NONE = 'none'
/** In the creator filter: the signed-in member. */
export const LIBRARY_CREATOR_ME = 'me'
/** In the creator filter: the creatives without a known creator. */
export const LIBRARY_CREATOR_NONE = 'none'

/** A calendar day or a time stamp. */
export const LibraryDateBound = z
  .string()
  .refine((bound) => /^\d{4}-\d{2}-\d{2}(T|$)/.test(bound) && !Number.isNaN(Date.parse(bound)))

/** Uploads and key frames are listed only when `adsOnly` is "false". */
const AdsOnlyQuery = z
  .enum(['true', 'false'])
  .default('true')
  .transform((word) => word === 'true')

const filterFields = {
  rejected: BooleanQuery,
  from: LibraryDateBound.optional(),
  /** Exclusive. A date without a time stands for the end of that day. */
  to: LibraryDateBound.optional(),
  q: z.string().max(LIBRARY_SEARCH_MAX).optional(),
  /** Slugs, separated by commas. */
  product: z
    .string()
    .max(10 * LIBRARY_SEARCH_MAX)
    .optional(),
  /** Words of `LIBRARY_STATUSES`, separated by commas. */
  status: z.string().max(LIBRARY_SEARCH_MAX).optional(),
  adsOnly: AdsOnlyQuery,
  mine: BooleanQuery,
  /** Account ids, `LIBRARY_CREATOR_ME` and `LIBRARY_CREATOR_NONE`, separated by commas. */
  createdBy: z.string().max(LIBRARY_CREATED_BY_MAX).optional(),
  hideArchived: BooleanQuery,
}

/** The query string that reads one page of the Library. */
export const LibraryListQuery = z.object({
  type: z.enum(LIBRARY_MEDIA_TYPES).optional(),
  ...filterFields,
  /** One chat, by its `remoteId`. */
  ticket: z.string().regex(LIBRARY_ASSET_ID).optional(),
  sort: z.enum(LIBRARY_SORTS).default('newest'),
  after: z.string().min(1).max(LIBRARY_CURSOR_MAX).optional(),
  first: z.coerce.number().int().min(1).max(LIBRARY_PAGE_MAX).default(LIBRARY_PAGE_DEFAULT),
})

/** The query of the facet counts. */
export const LibraryFacetsQuery = z.object({
  ...filterFields,
  media: z.enum(['image', 'video']).optional(),
  /** The start of the operator's current day, from which the date presets are counted. */
  today: LibraryDateBound.optional(),
})

/** How many items each choice of the filter bar would show. */
export const LibraryFacetsSchema = z.object({
  total: CountSchema,
  status: z.record(z.string(), CountSchema),
  type: z.record(z.string(), CountSchema).optional(),
  /** By date preset. */
  created: z.record(z.string(), CountSchema).optional(),
  archived: CountSchema.nullish(),
  createdBy: z.record(z.string(), CountSchema).optional(),
  products: z
    .array(
      z.object({
        id: z.string(),
        name: z.string(),
        imageUrl: z.string().nullable(),
        count: CountSchema,
      }),
    )
    .default([]),
})

/** The query that a page can send. The server has defaults for the fields that are left out. */
export type LibraryQuery = Partial<z.output<typeof LibraryListQuery>>
export type LibraryFacetQuery = Partial<z.output<typeof LibraryFacetsQuery>>
export type LibraryFacets = z.infer<typeof LibraryFacetsSchema>
export type LibrarySort = (typeof LIBRARY_SORTS)[number]
export type LibraryStatus = (typeof LIBRARY_STATUSES)[number]
