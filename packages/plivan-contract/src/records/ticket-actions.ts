import { z } from 'zod'
import { CountSchema, IdSchema, ChatTextSchema } from './shared.ts'
import { isPriority, PRIORITIES } from './ticket.ts'
import { UploadIdSchema } from './upload.ts'
import { VARIANT_PINS_MAX, VariantPinSchema } from './variant.ts'

const attachmentIds = z.array(UploadIdSchema).default([])
/** The version of a result that the operator's words refer to. */
const QuoteSchema = z.object({ variantId: z.string(), version: z.int() })

const editable = {
  title: z.string().max(200),
  priority: z.string(),
  labels: z
    .array(z.string().min(1).max(40, 'Put commas between labels, each 40 characters at most.'))
    .max(20, 'Write 20 labels at most.'),
}

export const UpdateTicketSchema = z
  .object({
    revision: z.int().min(1),
    ...editable,
    /** The values that the operator saw before the change. */
    base: z.object(editable),
  })
  // A page that does not know a ticket's priority leaves it as it is.
  .refine(({ priority, base }) => priority === base.priority || isPriority(priority), {
    path: ['priority'],
    message: `A priority is one of ${PRIORITIES.join(', ')}`,
  })

export const AnswerTicketSchema = z.object({
  /** The `id` of the message that asked the question. */
  messageId: IdSchema,
  selectedOptionIds: z.array(z.string()).default([]),
  attachmentIds,
  text: ChatTextSchema.optional(),
  /** Used when the question is a form. */
  answers: z
    .array(
      z.object({
        questionId: z.string(),
        selectedOptionIds: z.array(z.string()).default([]),
        attachmentIds,
        text: ChatTextSchema.optional(),
        skipped: z.boolean().optional(),
      }),
    )
    .optional(),
  /** Skips the whole question. */
  skip: z.boolean().optional(),
})

export const TicketMessageSchema = z.object({
  text: ChatTextSchema,
  attachmentIds,
  /** The finished video that the operator wants to change. */
  quote: QuoteSchema.optional(),
  referenceAssetId: z.string().optional(),
})

export const ReadRoundSchema = z.object({ text: ChatTextSchema, delivered: z.boolean().optional() })

/** How the server interprets a message at a review or about a delivered video. */
export const RoundReadingSchema = z.object({
  /** "new_round", "explain", "change" or another word. */
  kind: z.string(),
  /** The price of a change to the delivered video. */
  delivered: z.object({ variantId: z.string(), credits: CountSchema }).nullish(),
})

export const StartRoundSchema = z.object({ text: ChatTextSchema, attachmentIds })

export const ChangeDeliveredSchema = z.object({
  variantId: z.string(),
  message: ChatTextSchema,
  /** The price that the operator agreed to. */
  credits: CountSchema,
})

export const DELIVERED_REFUSALS = ['price_moved', 'not_enough_credits', 'not_available'] as const

const figure = CountSchema.nullish()

/** The details of a refused change to a delivered video. Nothing was spent. */
export const DeliveredRefusalSchema = z.object({
  cause: z.enum(DELIVERED_REFUSALS),
  /** The current price. */
  credits: figure,
  needed: figure,
})

export const ReviewVariantsSchema = z.object({
  variantIds: z.array(z.string()).min(1),
  step: z.string().optional(),
  message: ChatTextSchema.optional(),
  pins: z.array(VariantPinSchema).max(VARIANT_PINS_MAX).optional(),
  quote: QuoteSchema.optional(),
  /** Set if the message is meant for the selected results, even if it names others. */
  chosen: z.boolean().optional(),
  attachmentIds: z.array(UploadIdSchema).optional(),
  /** The category chosen for a new product's sample. */
  category: z.string().optional(),
  /** The version that the operator has seen and approves. The newest by default. */
  version: z.number().int().positive().optional(),
})

export const ChoosePhotoProductSchema = z.object({
  /** Null for the chat's own product. */
  key: z.string().nullable(),
  product: z.string().min(1),
  productName: z.string(),
})

export type UpdateTicket = z.input<typeof UpdateTicketSchema>
export type AnswerTicket = z.input<typeof AnswerTicketSchema>
export type TicketMessage = z.input<typeof TicketMessageSchema>
export type ReadRound = z.input<typeof ReadRoundSchema>
export type RoundReading = z.infer<typeof RoundReadingSchema>
export type StartRound = z.input<typeof StartRoundSchema>
export type ChangeDelivered = z.input<typeof ChangeDeliveredSchema>
export type DeliveredRefusal = z.infer<typeof DeliveredRefusalSchema>
export type ReviewVariants = z.input<typeof ReviewVariantsSchema>
export type ChoosePhotoProduct = z.input<typeof ChoosePhotoProductSchema>
