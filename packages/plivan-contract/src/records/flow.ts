import { z } from 'zod'
import { readLeniently } from '../read-leniently.ts'
import { ISO } from './shared.ts'

export const FLOW_STATUSES = ['draft', 'live', 'off'] as const
export const FLOW_CHANNELS = ['email', 'sms', 'ads'] as const
export const WAIT_UNITS = ['hours', 'days', 'minutes'] as const

/** The longest texts of a message, in characters. An email may have many paragraphs. */
export const FLOW_STEP_TITLE_MAX = 200
export const FLOW_STEP_CTA_MAX = 40
export const FLOW_STEP_PARAGRAPH_MAX = 2000
export const FLOW_STEP_BODY_MAX = 10_000

const title = z.string().default('')
const sub = z.string().optional()
const body = z.array(z.string()).optional()

/**
 * A step as the server stores it. Its kind and some of its fields may be unknown to this version.
 * Changing one step sends all of them, so the others must be sent back unchanged.
 */
export const StoredStepSchema = z.looseObject({ t: z.string() })

/** The parts of a step that the pages use. */
export const FlowStepSchema = z.discriminatedUnion('t', [
  z.object({ t: z.literal('trigger'), title, sub }),
  z.object({
    t: z.literal('wait'),
    title,
    n: z.number().min(1).optional(),
    unit: z.enum(WAIT_UNITS).optional(),
  }),
  z.object({
    t: z.literal('email'),
    title,
    sub,
    body,
    cta: z.string().optional(),
    art: z.string().optional(),
  }),
  z.object({ t: z.literal('sms'), title, sub, body }),
  z.object({
    t: z.literal('split'),
    title,
    yes: z.string().optional(),
    no: z.string().optional(),
  }),
  z.object({ t: z.literal('audience'), title, sub, count: z.number().optional() }),
  z.object({ t: z.literal('creative'), title, sub, art: z.string().optional() }),
  z.object({ t: z.literal('budget'), title, sub }),
  z.object({ t: z.literal('end'), title }),
])

/** Reads a stored step. A kind that the pages do not know is shown as the end of its flow. */
export function flowStepOf(stored: StoredStep): FlowStep {
  const read = readLeniently(FlowStepSchema, stored)
  if (read) return read.data
  return { t: 'end', title: typeof stored.title === 'string' ? stored.title : '' }
}

/** The events in the shop's analytics that start and end a flow for a person. */
export const TriggerDefSchema = z.object({
  projectId: z.string().min(1),
  event: z.string().min(1),
  exitEvent: z.string().min(1).optional(),
})

/** The Library item that an ad of a flow shows. */
const FlowCreativeSchema = z.object({
  renderId: z.string(),
  url: z.string(),
  posterUrl: z.string().nullable(),
  media: z.enum(['video', 'image']).default('image'),
  title: z.string().default(''),
})

/** The parts of an ads flow that the pages can set. Its runs set the rest. */
const FlowAdsPatchSchema = z.object({
  campaignId: z.string().nullable().optional(),
  dailyBudget: z.number().positive().nullable().optional(),
  creative: FlowCreativeSchema.nullable().optional(),
})

const id = z.string().nullable()
const NO_AUDIENCES = { visitors: null, cart: null, buyers: null, customers: null, lookalike: null }

/** What an ads flow shows, to whom and for how much. */
export const FlowAdsSchema = z.object({
  campaignId: id,
  /** In the ad account's currency. */
  dailyBudget: z.number().nullable(),
  creative: FlowCreativeSchema.nullable(),
  /** The audiences that a run created at Meta. */
  audiences: z
    .object({ visitors: id, cart: id, buyers: id, customers: id, lookalike: id })
    .default(NO_AUDIENCES),
  adsetId: id,
  adId: id,
  frequencyCap: z.boolean().default(false),
  lastRunAt: ISO.nullable(),
  lastRunDry: z.boolean().nullable(),
  lastError: z.string().nullable(),
})

const flowFields = {
  /** Null for a flow that was started blank. */
  template: z.string().nullable(),
  name: z.string(),
  /** The trigger in words. `triggerDef` has the event itself. */
  trigger: z.string().default(''),
  /** An ads flow begins with "ads". */
  channels: z.array(z.enum(FLOW_CHANNELS)).default([]),
  status: z.enum(FLOW_STATUSES).default('off'),
  why: z.string().default(''),
  steps: z.array(StoredStepSchema).default([]),
}

export const StoredFlowSchema = z.object({
  id: z.string(),
  ...flowFields,
  triggerDef: TriggerDefSchema.nullable(),
  ads: FlowAdsSchema.nullable(),
})
export const FlowsSchema = z.object({ flows: z.array(StoredFlowSchema) })

const written = {
  ...flowFields,
  triggerDef: TriggerDefSchema.nullable().optional(),
  ads: FlowAdsPatchSchema.nullable().optional(),
}
export const CreateFlowSchema = z.object(written)
export const UpdateFlowSchema = z
  .object({
    ...written,
    // Without the defaults above, which would overwrite what an update leaves out.
    trigger: z.string(),
    channels: z.array(z.enum(FLOW_CHANNELS)),
    status: z.enum(FLOW_STATUSES),
    why: z.string(),
    steps: z.array(StoredStepSchema),
  })
  .partial()

/** The details of the DUPLICATE error that refuses a second flow from the same template. */
export const FlowExistsSchema = z.object({ flowId: z.string() })

export const FlowAdRunSchema = z.object({
  flow: StoredFlowSchema,
  /** What the run created at Meta, and what it kept. */
  notes: z.array(z.string()),
  dryRun: z.boolean(),
})

/** The details of the error that refuses a run. */
export const FlowRunRefusalSchema = z.object({
  /** The step at which the run stopped, such as "lookalike". */
  step: z.string().optional().catch(undefined),
  /** What the run had already created and left in place, such as "visitors" and "adsetId". */
  kept: z.array(z.string()).catch([]),
  /** The page on which to accept Meta's terms, when Meta requires that first. */
  termsUrl: z.string().optional().catch(undefined),
})

/** A message that a flow sent. */
export const FlowSendSchema = z.object({
  id: z.string(),
  flowId: z.string(),
  flowName: z.string(),
  stepIndex: z.int().nullish(),
  channel: z.enum(['email', 'sms']).nullish(),
  toAddress: z.string(),
  /** "logged", "delivered", "bounced" and the like. */
  status: z.string(),
  sentAt: ISO.nullish(),
  createdAt: ISO,
  deliveredAt: ISO.nullish(),
  openedAt: ISO.nullish(),
  clickedAt: ISO.nullish(),
  /** The order that the message led to. */
  order: z
    .object({
      name: z.string().default(''),
      total: z.number(),
      currency: z.string().default(''),
      orderedAt: z.string().default(''),
    })
    .nullish(),
})
export const RecentSendsSchema = z.object({ items: z.array(FlowSendSchema) })

const sent = { emails: z.int(), sms: z.int(), sends: z.int(), delivered: z.int() }

/** How many messages a flow sent, in total and per step. */
export const FlowSendsSchema = z.object({
  ...sent,
  steps: z.array(
    z.object({
      stepIndex: z.int(),
      sends: z.int(),
      delivered: z.int(),
      opened: z.int(),
      clicked: z.int(),
    }),
  ),
  items: z.array(FlowSendSchema).default([]),
})

export const FlowTestSchema = z.object({
  channel: z.enum(['email', 'sms']),
  /** A phone number. For an email, the server chooses the address. */
  to: z.string().optional(),
})
export const FlowTestAnswerSchema = z.object({
  mode: z.string(),
  status: z.string(),
  reason: z.string().nullish(),
  to: z.string().nullish(),
})

const FlowFiguresSchema = z.object({
  orders: z.number(),
  /** Money, in the shop's currency. */
  recovered: z.number(),
  /** People who came back. */
  back: z.number(),
  reached: z.number(),
})

/** The orders and customers that the flows brought back in a period and in the one before. */
export const FlowResultsSchema = z.object({
  flows: z.array(
    FlowFiguresSchema.extend({
      flowId: z.string(),
      previous: FlowFiguresSchema.partial().nullish(),
      steps: z.array(z.object({ stepIndex: z.int(), orders: z.number() })),
    }),
  ),
  total: FlowFiguresSchema,
  previous: FlowFiguresSchema,
  /** Explains which orders count as brought back. */
  rule: z.string(),
  since: z.string(),
  currency: z.string().nullish(),
  /** When the server last fetched the shop's orders. */
  syncedAt: ISO.nullish(),
  syncError: z.string().nullish(),
})

export type StoredFlow = z.infer<typeof StoredFlowSchema>
export type StoredStep = z.infer<typeof StoredStepSchema>
export type FlowStep = z.infer<typeof FlowStepSchema>
export type FlowAds = z.infer<typeof FlowAdsSchema>
export type FlowCreative = z.infer<typeof FlowCreativeSchema>
export type FlowAdsPatch = z.infer<typeof FlowAdsPatchSchema>
export type FlowStatus = StoredFlow['status']
export type TriggerDef = z.infer<typeof TriggerDefSchema>
export type CreateFlow = z.input<typeof CreateFlowSchema>
export type UpdateFlow = z.input<typeof UpdateFlowSchema>
export type FlowAdRun = z.infer<typeof FlowAdRunSchema>
export type FlowSend = z.infer<typeof FlowSendSchema>
export type FlowSends = z.infer<typeof FlowSendsSchema>
export type FlowTest = z.input<typeof FlowTestSchema>
export type FlowTestAnswer = z.infer<typeof FlowTestAnswerSchema>
export type FlowResults = z.infer<typeof FlowResultsSchema>
export type FlowFigures = z.infer<typeof FlowFiguresSchema>

/** The ads of a flow before anything has been chosen. */
export const NO_FLOW_ADS: FlowAds = {
  campaignId: null,
  dailyBudget: null,
  creative: null,
  audiences: NO_AUDIENCES,
  adsetId: null,
  adId: null,
  frequencyCap: false,
  lastRunAt: null,
  lastRunDry: null,
  lastError: null,
}
