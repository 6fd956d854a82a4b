import { z } from 'zod'
import { CountSchema, IdSchema, ISO } from './shared.ts'

export const UPLOAD_KINDS = ['image', 'video', 'text', 'url', 'file'] as const
/** Whether the server has read the file's content. */
export const READ_STATES = ['unread', 'read', 'skipped', 'failed'] as const

export const UploadIdSchema = z.string().min(1).max(4096)

export const UploadSchema = z.object({
  id: UploadIdSchema,
  ticketId: IdSchema.nullable(),
  name: z.string().min(1),
  kind: z.enum(UPLOAD_KINDS).default('file'),
  mime: z.string().nullable(),
  size: CountSchema.nullable(),
  /** A path on the server or an absolute address. */
  url: z.string().nullable(),
  readState: z.enum(READ_STATES).default('unread'),
  readError: z.string().nullable(),
  createdAt: ISO,
})

export const UPLOAD_LINK_MAX = 2048
export const UPLOAD_NAME_MAX = 255

/** Attaches a web page or a video by its address. The answer is an upload of the kind "url". */
export const AttachLinkSchema = z.object({
  url: z
    .string()
    .trim()
    .max(UPLOAD_LINK_MAX)
    .refine((url) => /^https?:\/\//i.test(url) && URL.canParse(url)),
  /** Shown in place of the address. */
  name: z.string().trim().min(1).max(UPLOAD_NAME_MAX).optional(),
})

export type AttachLink = z.input<typeof AttachLinkSchema>
export type Upload = z.infer<typeof UploadSchema>
export type UploadKind = Upload['kind']
export type ReadState = Upload['readState']

/** What the operator says an attached file is for. */
export const UPLOAD_ROLES = ['product', 'reference', 'logo', 'person', 'other'] as const
export type UploadRole = (typeof UPLOAD_ROLES)[number]

/** An older name of the role "product". */
export const LEGACY_PRODUCT_ROLE = 'product_photo'

export const UploadRoleSchema = z
  .enum([...UPLOAD_ROLES, LEGACY_PRODUCT_ROLE])
  .transform((role): UploadRole => (role === LEGACY_PRODUCT_ROLE ? 'product' : role))

/** The longest description of an "other" file, counted after cleaning. */
export const UPLOAD_ROLE_TEXT_MAX = 80

export const UploadRoleTextSchema = z
  .string()
  .transform((text) =>
    text
      .replace(/[\p{Cc}\u2028\u2029]+/gu, ' ')
      .replace(/\s+/g, ' ')
      .trim(),
  )
  .pipe(z.string().max(UPLOAD_ROLE_TEXT_MAX))
