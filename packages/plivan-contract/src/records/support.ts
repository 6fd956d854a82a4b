import { z } from 'zod'
import { ConversationTurnSchema } from './assistant.ts'
import { ISO } from './shared.ts'
import { UploadIdSchema } from './upload.ts'

export const SUPPORT_PAGE_TITLE_MAX = 200
export const SUPPORT_ERROR_CODE_MAX = 64
export const SUPPORT_TEXT_MAX = 4000

const TextSchema = z.string().trim().min(1).max(SUPPORT_TEXT_MAX, 'Write 4,000 characters at most.')

/** Where the operator was when the message was written. */
export const SupportPageSchema = z.object({
  route: z.string(),
  title: z.string().max(SUPPORT_PAGE_TITLE_MAX),
  errorCode: z.string().max(SUPPORT_ERROR_CODE_MAX).optional(),
})

export const SupportMessageSchema = z.object({
  /** "team" for an answer of the support team. */
  author: z.string(),
  authorName: z.string().nullish(),
  text: z.string(),
  createdAt: ISO,
  screenshotName: z.string().nullish(),
})

export const SupportConversationSchema = z.object({
  id: z.string(),
  // The response to a new message may contain only the id.
  title: z.string().default(''),
  /** "waiting" until the team answers. */
  status: z.string().default('waiting'),
  unread: z.boolean().default(false),
  from: z.enum(['help', 'assistant']).default('help'),
  plan: z.string().nullish(),
  page: SupportPageSchema.nullish(),
  messages: z.array(SupportMessageSchema).default([]),
})

export const SupportListSchema = z.object({
  conversations: z.array(SupportConversationSchema).default([]),
  unread: z.number().nullish(),
  /** Set if this server accepts no support messages. */
  unsupported: z.boolean().default(false),
})

export const NewSupportMessageSchema = z.object({
  text: TextSchema,
  from: z.enum(['help', 'assistant']),
  page: SupportPageSchema,
  /** An uploaded picture. */
  screenshotId: UploadIdSchema.optional(),
  /** The operator's earlier conversation with the assistant. */
  conversation: z.array(ConversationTurnSchema).optional(),
})
export const SupportReplySchema = z.object({ text: TextSchema })

export type SupportPage = z.infer<typeof SupportPageSchema>
export type SupportMessage = z.infer<typeof SupportMessageSchema>
export type SupportConversation = z.infer<typeof SupportConversationSchema>
export type SupportList = z.infer<typeof SupportListSchema>
export type NewSupportMessage = z.input<typeof NewSupportMessageSchema>
