import { z } from 'zod'
import { LibraryNameSchema } from './library-name.ts'
import { UPLOAD_NAME_MAX } from './upload.ts'

/** The most items that one archive can contain. */
export const LIBRARY_ZIP_MAX_ITEMS = 100
/** How a packed download sorts its files into folders; "none" makes no folders. */
export const LIBRARY_EXPORT_SORTINGS = ['none', 'type', 'category', 'product'] as const

export const RenameLibraryItemSchema = z.object({ name: LibraryNameSchema })

/** Changes an item's name or product. */
export const ChangeLibraryItemSchema = RenameLibraryItemSchema.partial().extend({
  product: z.string().trim().min(1).optional(),
})

/** Puts the music of a finished video back or takes it off. */
export const SwitchMusicSchema = z.object({ on: z.boolean() })

export const DownloadLibrarySchema = z.object({
  /** The items, in the order in which their files are packed. */
  ids: z.array(z.string().min(1)).min(1).max(LIBRARY_ZIP_MAX_ITEMS),
  /** The name of the folder within the archive. */
  folder: z.string().trim().min(1).max(UPLOAD_NAME_MAX).optional(),
  sort: z.enum(LIBRARY_EXPORT_SORTINGS).optional(),
})

/** Copies an uploaded file into the Library. */
export const ImportUploadSchema = z.object({
  /** Taken from the file's name, so the limit for file names applies. */
  name: z.string().trim().min(1).max(UPLOAD_NAME_MAX),
  /** Whether the file is an ad. Otherwise it is kept as an upload. */
  creative: z.boolean().optional(),
  /** A product's slug. */
  product: z.string().min(1).optional(),
})

export type DownloadLibrary = z.input<typeof DownloadLibrarySchema>
export type LibraryExportSorting = (typeof LIBRARY_EXPORT_SORTINGS)[number]
export type ImportUpload = z.input<typeof ImportUploadSchema>
