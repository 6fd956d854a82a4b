import { z } from 'zod'
import { CountSchema, IdSchema, ISO } from './shared.ts'
import { UPLOAD_KINDS, UploadIdSchema, UploadRoleSchema } from './upload.ts'

export const MESSAGE_ROLES = ['user', 'agent'] as const

export const QuestionOptionSchema = z.object({
  id: z.string(),
  label: z.string(),
  description: z.string().nullish(),
  imageUrl: z.string().nullish(),
  look: z.string().nullish(),
  recommended: z.boolean().optional(),
})

/** The photo of the chat that a question is about. */
export const QuestionPhotoSchema = z.object({
  key: z.string().nullable(),
  url: z.string(),
  name: z.string(),
  /** "Photo 2 of 3". */
  index: z.int(),
  total: z.int(),
})

export const QuestionItemSchema = z.object({
  id: z.string(),
  /** "options", "text" and "attach" are known; a newer server may ask in other ways. */
  type: z.string(),
  text: z.string(),
  sub: z.string().nullish(),
  label: z.string().nullish(),
  options: z.array(QuestionOptionSchema).default([]),
  allowFreeText: z.boolean().default(false),
  multiSelect: z.boolean().default(false),
  /** What an "attach" item takes: the first part of a media type, or "any". */
  accept: z.string().nullish(),
  required: z.boolean().default(false),
  /**
   * The item is asked only after one of these options of an earlier item was picked. A condition in
   * any other form is ignored, so that the item is always asked.
   */
  when: z.array(z.string()).nullish(),
  photo: QuestionPhotoSchema.nullish(),
})

export const QuestionSchema = z.object({
  text: z.string(),
  options: z.array(QuestionOptionSchema).default([]),
  // True by default, because a question that cannot be answered would block its chat for ever.
  allowFreeText: z.boolean().default(true),
  multiSelect: z.boolean().optional(),
  photo: QuestionPhotoSchema.nullish(),
  /** A form: its items replace the single question. */
  questions: z.array(QuestionItemSchema).optional(),
})

export const AnswerItemSchema = z.object({
  questionId: z.string(),
  selectedOptionIds: z.array(z.string()),
  text: z.string().nullable(),
  skipped: z.boolean().optional(),
  attachmentKeys: z.array(z.string()).optional(),
})

export const AnswerSchema = z.object({
  /** The `remoteId` of the message that asked the question. */
  toMessageId: z.string(),
  selectedOptionIds: z.array(z.string()),
  text: z.string().nullable(),
  skipped: z.boolean().optional(),
  answers: z.array(AnswerItemSchema).optional(),
})

export const MessageAttachmentSchema = z.object({
  key: z.string().nullable(),
  name: z.string(),
  kind: z.enum(UPLOAD_KINDS).default('file'),
  url: z.string(),
  /** The full-size file. */
  downloadUrl: z.string().nullish(),
  size: z.int().nullable(),
  role: UploadRoleSchema.nullish(),
  roleText: z.string().nullish(),
  /** The run guessed the role; the operator did not give it. */
  roleGuessed: z.boolean().optional(),
})

export const MessageCallSchema = z.object({
  /** Null for the chat's own calls. */
  jobIndex: z.int().nullable(),
  status: z.string(),
  error: z.string().nullish(),
  step: z
    .object({ kind: z.string(), line: z.string(), detail: z.array(z.string()).default([]) })
    // Null for a call that reports no details.
    .nullish(),
})

/** The video that an edit's words refer to. */
export const MessageQuoteShownSchema = z.object({
  variantId: z.string(),
  version: z.int(),
  name: z.string().optional(),
  pictureUrl: z.string().optional(),
  /** The Library item of a finished video. */
  assetId: z.string().nullish(),
  /** Whether the message starts a new round. */
  opensRound: z.boolean().optional(),
})

/** Notes that a photo's product was changed. */
export const ProductChangeSchema = z.object({
  /** Null for the chat's own product. */
  key: z.string().nullish(),
  number: z.int().nullish(),
  product: z.string(),
  productName: z.string(),
  setBy: z.string().nullish(),
})

export const MessageSchema = z.object({
  id: IdSchema,
  ticketId: IdSchema,
  remoteId: z.string(),
  /** The round, counted from 0. */
  revision: CountSchema,
  role: z.enum(MESSAGE_ROLES),
  text: z.string().nullable(),
  question: QuestionSchema.nullable(),
  answer: AnswerSchema.nullable(),
  attachments: z.array(MessageAttachmentSchema).default([]),
  attachmentIds: z.array(UploadIdSchema).default([]),
  calls: z.array(MessageCallSchema).optional(),
  /** The service's name for the button whose click this message records. */
  click: z.string().min(1).optional(),
  quote: MessageQuoteShownSchema.optional(),
  productChange: ProductChangeSchema.optional(),
  createdAt: ISO,
})

export type Message = z.infer<typeof MessageSchema>
export type MessageAttachment = z.infer<typeof MessageAttachmentSchema>
export type MessageCall = z.infer<typeof MessageCallSchema>
export type MessageQuote = z.infer<typeof MessageQuoteShownSchema>
export type Question = z.infer<typeof QuestionSchema>
export type QuestionItem = z.infer<typeof QuestionItemSchema>
export type QuestionOption = z.infer<typeof QuestionOptionSchema>
export type QuestionPhoto = z.infer<typeof QuestionPhotoSchema>
export type Answer = z.infer<typeof AnswerSchema>
export type AnswerItem = z.infer<typeof AnswerItemSchema>
export type ProductChange = z.infer<typeof ProductChangeSchema>
