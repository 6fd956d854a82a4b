import { z } from 'zod'
import { AdChangeSchema } from './ad-change.ts'
import { LIBRARY_ASSET_ID, PROJECT_ID } from './ids.ts'
import { normalizeText } from './shared.ts'
import { PRIORITIES, TICKET_SOURCES } from './ticket.ts'
import { UploadIdSchema, UploadRoleSchema, UploadRoleTextSchema } from './upload.ts'

/** The template id of an example video that the server holds. */
export const EXAMPLE_AD_ID = /^[A-Za-z0-9_-]{1,64}$/
export const RECREATE_COUNT_MAX = 10
/** Files and links that a new chat can start with. */
export const ATTACHMENTS_MAX = 20
/** The header that identifies an order or a save, so that a retry does not start another one. */
export const ORDER_KEY_HEADER = 'Idempotency-Key'
/** Marks a chat that changes an item of the Library. */
export const LIBRARY_EDIT_LABEL = 'library-edit'

const productFields = {
  product: z.string().trim().min(1).max(191),
  productName: z.string().trim().min(1).max(200),
}

/** The product in the composer's slot. */
export const ChatProductSchema = z.object(productFields)
export const RecreateSchema = z.object({
  ...productFields,
  count: z.int().min(1).max(RECREATE_COUNT_MAX),
})

const CreateTicketFieldsSchema = z.object({
  title: z.string().max(200).optional(),
  request: z
    .string()
    .min(1)
    .max(20_000, 'Write 20,000 characters at most.')
    .transform(normalizeText),
  priority: z.enum(PRIORITIES).default('medium'),
  labels: z.array(z.string().min(1).max(40)).max(20).default([]),
  attachmentIds: z
    .array(UploadIdSchema)
    .max(ATTACHMENTS_MAX, `Attach ${ATTACHMENTS_MAX} files at most.`)
    .default([]),
  /** By upload id; entries of files that are not attached are ignored. */
  attachmentRoles: z.record(UploadIdSchema, UploadRoleSchema).optional(),
  /** What the operator wrote about files of the role "other". */
  attachmentRoleTexts: z.record(UploadIdSchema, UploadRoleTextSchema).optional(),
  autoExecute: z.boolean().default(false),
  adChange: AdChangeSchema.optional(),
  source: z.enum(TICKET_SOURCES).optional(),
  /** The Library item that the ticket changes. */
  referenceAssetId: z.string().regex(LIBRARY_ASSET_ID).optional(),
  /** Remakes the item's video for another product. */
  recreate: RecreateSchema.optional(),
  projectId: z.string().regex(PROJECT_ID).optional(),
  exampleAdId: z.string().regex(EXAMPLE_AD_ID).optional(),
  chatProduct: ChatProductSchema.optional(),
})

type Fields = z.infer<typeof CreateTicketFieldsSchema>
type Rule = [refused: (body: Fields) => unknown, path: keyof Fields, message: string]

const RULES: Rule[] = [
  [
    (body) => body.adChange && body.autoExecute,
    'autoExecute',
    'An ad change runs on Execute only: leave autoExecute off',
  ],
  [
    (body) => body.adChange && body.referenceAssetId,
    'referenceAssetId',
    'An ad change edits no render of the Library',
  ],
  [(body) => body.adChange && body.exampleAdId, 'exampleAdId', 'An ad change copies no example ad'],
  [
    (body) => body.recreate && !body.referenceAssetId,
    'recreate',
    'A recreate names the Library video it follows',
  ],
  [
    (body) => body.referenceAssetId && body.exampleAdId,
    'exampleAdId',
    'A chat copies one of the Library creative or an example ad, not both',
  ],
]

/** The body that creates a new chat. */
export const CreateTicketSchema = CreateTicketFieldsSchema.superRefine((body, context) => {
  for (const [refused, path, message] of RULES) {
    if (refused(body)) context.addIssue({ code: 'custom', path: [path], message })
  }
})

/** The body as the pages send it. Fields with a default may be left out. */
export type CreateTicket = z.input<typeof CreateTicketSchema>
