import { z } from 'zod'

/** Tasks that the application can carry out itself. */
export const ASSISTANT_LANES = ['campaign_change', 'flow'] as const
const LaneSchema = z.enum(ASSISTANT_LANES)

export const ConversationTurnSchema = z.object({
  role: z.enum(['user', 'assistant']),
  text: z.string(),
})

export const AskRequestSchema = z.object({
  message: z.string().trim().min(1),
  conversation: z.array(ConversationTurnSchema).default([]),
  /** The Library item that the message is about. */
  mediaAssetId: z.string().optional(),
  page: z.object({ route: z.string(), itemId: z.string().optional() }).optional(),
  lanes: z.array(LaneSchema).default([]),
  screens: z.array(z.object({ id: z.string(), name: z.string(), text: z.string() })).default([]),
  /** The operator's time zone, for questions about "today". */
  timeZone: z.string().optional(),
  /** Set if the operator can write to support. */
  support: z.literal(true).optional(),
})

const text = z.string()
const note = text.nullish()
const amount = z.number().nullish()

export const AskCardSchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('numbers'),
    title: text,
    items: z.array(z.object({ label: text, value: text, delta: note })),
  }),
  z.object({
    kind: z.literal('campaign'),
    name: text,
    status: note,
    dailyBudget: amount,
    spend: amount,
    purchases: amount,
    roas: amount,
    note,
  }),
  z.object({ kind: z.literal('creative'), format: note }),
  z.object({ kind: z.literal('product'), name: text }),
  z.object({ kind: z.literal('open_generate'), words: text }),
  z.object({
    kind: z.literal('discount'),
    code: text,
    percentOff: amount,
    amountOff: amount,
    currency: note,
    endsAt: note,
    note,
  }),
  z.object({
    kind: z.literal('facts'),
    topic: text,
    title: text,
    meta: note,
    rows: z.array(z.object({ label: text, value: text, strong: z.boolean().optional() })),
    actions: z
      .array(z.object({ kind: text, primary: z.boolean().optional(), ticketId: note }))
      .optional(),
  }),
  z.object({
    kind: z.literal('credits_short'),
    balance: z.number(),
    nextPlan: z.object({ name: text }).nullish(),
  }),
  z.object({
    kind: z.literal('support_message'),
    draft: text,
    askFirst: z.boolean().optional(),
  }),
  z.object({ kind: z.literal('plain'), title: text, body: text }),
])

export const AskAnswerSchema = z.object({
  text: z.string().default(''),
  card: AskCardSchema.nullish(),
  nextSteps: z.array(z.string()).optional(),
  /** The ids of the screens that the answer offers to open. */
  openScreens: z.array(z.string()).optional(),
  lane: LaneSchema.nullish(),
  laneCampaignId: z.string().nullish(),
  laneMediaAssetId: z.string().nullish(),
})

export type AssistantLane = (typeof ASSISTANT_LANES)[number]
export type ConversationTurn = z.infer<typeof ConversationTurnSchema>
export type AskRequest = z.input<typeof AskRequestSchema>
/** The request after parsing, with its defaults filled in. */
export type AskedQuestion = z.output<typeof AskRequestSchema>
export type AskCard = z.infer<typeof AskCardSchema>
export type AskAnswer = z.infer<typeof AskAnswerSchema>
