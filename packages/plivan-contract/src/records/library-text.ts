import { z } from 'zod'
import { pictureAddress } from '../picture-address.ts'
import { LibraryNameSchema } from './library-name.ts'
import { LIBRARY_TEXT_STATUSES } from './media-states.ts'
import { fitsCharacters, ISO } from './shared.ts'

export const LIBRARY_TEXT_CAPTION_STYLES = ['highlight', 'box', 'one', 'word', 'clean'] as const
export const LIBRARY_TEXT_CROP_RATIOS = ['9:16', '4:5', '1:1', 'free'] as const

export const LIBRARY_TEXT_CLIPS_MAX = 50
export const LIBRARY_TEXT_CAPTION_LINES_MAX = 200
export const LIBRARY_TEXT_CAPTION_LINE_MAX = 200

const EditIdSchema = z.string().min(1).max(64)
const SecondsSchema = z.number().min(0)
const VersionSchema = z.int().min(1)
const CanvasPxSchema = z.number()

/** A kept stretch of the video. */
export const LibraryTextClipSchema = z.object({
  id: EditIdSchema,
  in: SecondsSchema,
  out: SecondsSchema,
})

export const LibraryTextCaptionLineSchema = z.object({
  id: EditIdSchema,
  start: SecondsSchema,
  end: SecondsSchema,
  text: z.string().refine(fitsCharacters(LIBRARY_TEXT_CAPTION_LINE_MAX)),
})

export const LibraryTextCaptionsSchema = z.object({
  style: z.enum(LIBRARY_TEXT_CAPTION_STYLES),
  /** The style's two colours. */
  k1: z.string(),
  k2: z.string(),
  /** Font size. */
  fs: CanvasPxSchema,
  /** Vertical position on the canvas. */
  y: CanvasPxSchema,
  lines: z.array(LibraryTextCaptionLineSchema).max(LIBRARY_TEXT_CAPTION_LINES_MAX),
})

export const LibraryTextCropSchema = z.object({
  r: z.enum(LIBRARY_TEXT_CROP_RATIOS),
  x: CanvasPxSchema,
  y: CanvasPxSchema,
  w: CanvasPxSchema,
  h: CanvasPxSchema,
})

export const LibraryTextEditsSchema = z.object({
  clips: z.array(LibraryTextClipSchema).max(LIBRARY_TEXT_CLIPS_MAX),
  caps: LibraryTextCaptionsSchema.nullable(),
  crop: LibraryTextCropSchema.nullable(),
})

/** Only the editor knows the fields of a layer. It checks them when it opens the layer. */
const LayerSchema = z.record(z.string(), z.unknown())

/** How a text version was made from another item. */
export const LibraryTextVersionSchema = z.object({
  /** The Library item it was made from. */
  from: z.string().nullable(),
  /** The version of that item. It stays the same when the item gets a newer one. */
  fromVersion: VersionSchema.nullish(),
  layers: z.array(LayerSchema),
  edits: LibraryTextEditsSchema.nullish(),
  status: z.enum(LIBRARY_TEXT_STATUSES),
  error: z.string().nullable(),
  renderedAt: ISO.nullable(),
  /** Identifies the save that created it. Missing from older servers. */
  key: z.string().nullish(),
})

/** The renderer loads the picture from this address, so only safe addresses are accepted. */
const SentLayerSchema = LayerSchema.refine(
  ({ pic }) =>
    pic === undefined || pictureAddress(z.object({ src: z.unknown() }).safeParse(pic).data?.src),
  "A picture's address must be an https link.",
)

/** The body that asks for a new text version. */
export const CreateTextVersionSchema = z.object({
  name: LibraryNameSchema,
  layers: z.array(SentLayerSchema),
  /** Length of the finished video. */
  duration: SecondsSchema,
  edits: LibraryTextEditsSchema.nullish(),
  /** The version of the item that the text was added to. Another version may be in use by now. */
  fromVersion: VersionSchema.nullish(),
})

export type LibraryTextVersion = z.infer<typeof LibraryTextVersionSchema>
export type LibraryTextEdits = z.infer<typeof LibraryTextEditsSchema>
export type LibraryTextClip = z.infer<typeof LibraryTextClipSchema>
export type LibraryTextCaptions = z.infer<typeof LibraryTextCaptionsSchema>
export type LibraryTextCaptionLine = z.infer<typeof LibraryTextCaptionLineSchema>
export type LibraryTextCrop = z.infer<typeof LibraryTextCropSchema>
export type CreateTextVersion = z.input<typeof CreateTextVersionSchema>
