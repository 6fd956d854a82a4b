import { z } from 'zod'
import { MadeSchema, NotCarriedBeatSchema } from './followed-ad.ts'
import { PlanRouteSchema } from './plan-route.ts'
import { CountSchema, IdSchema, ISO, JsonObjectSchema } from './shared.ts'

export const PLAN_STATUSES = ['proposed', 'approved', 'superseded', 'rejected'] as const
export const SKILL_COSTS = ['free', 'paid'] as const
export const PLAN_REFERENCE_SOURCES = ['planner', 'run'] as const
export const PLAN_CHANGE_ITEM_KINDS = ['reference', 'own_ad', 'presenter', 'script'] as const

const NameSchema = z.string().min(1)

export const PlanUsageSchema = z.object({
  inputTokens: CountSchema,
  outputTokens: CountSchema,
  totalTokens: CountSchema,
})

export const PlanStepSchema = z.object({
  skill: NameSchema,
  label: z.string(),
  cost: z.enum(SKILL_COSTS),
  args: JsonObjectSchema.default({}),
})

/** A competitor's ad that one of the videos follows. */
export const PlanReferenceSchema = z.object({
  /** The video that follows the ad. */
  for: NameSchema,
  adId: NameSchema,
  brand: z.string(),
  format: z.string().nullable(),
  hook: z.string().nullable(),
  daysRunning: z.int().nullable(),
  versions: z.int().nullable(),
  take: z.array(z.string()).default([]),
  source: z.enum(PLAN_REFERENCE_SOURCES).default('planner'),
})

export const PlanChangeItemSchema = z.object({
  what: z.enum(PLAN_CHANGE_ITEM_KINDS),
  name: z.string().nullable(),
  format: z.string().nullable(),
  kept: z.boolean(),
})

/** What a change to a finished ad alters, and what it keeps. */
export const PlanChangeSchema = z.object({
  changes: NameSchema,
  keeps: z.string().nullable().default(null),
  items: z.array(PlanChangeItemSchema).default([]),
})

export const PlanNotCarriedSchema = NotCarriedBeatSchema.extend({ for: NameSchema })
export const PlanMadeSchema = MadeSchema.extend({ for: NameSchema, ad: z.string().nullable() })

/** What the run will do for a request, what it follows and what it costs. */
export const PlanSchema = z.object({
  id: IdSchema,
  ticketId: IdSchema,
  requestId: IdSchema,
  revision: z.int().min(1),
  title: z.string().nullable(),
  brief: z.string().nullable(),
  steps: z.array(z.string()).default([]),
  assumptions: z.array(z.string()).default([]),
  route: PlanRouteSchema.optional(),
  /** Answers of the operator that the planner adopted exactly as typed. */
  inYourWords: z.array(z.string()).default([]),
  references: z.array(PlanReferenceSchema).default([]),
  change: PlanChangeSchema.nullable().default(null),
  notCarried: z.array(PlanNotCarriedSchema).default([]),
  made: z.array(PlanMadeSchema).default([]),
  /** One plain sentence on what starting the run will cost. */
  willDo: z.string().nullable(),
  planSteps: z.array(PlanStepSchema).default([]),
  status: z.enum(PLAN_STATUSES),
  model: z.string().nullable(),
  usage: PlanUsageSchema.nullable(),
  createdAt: ISO,
  approvedAt: ISO.nullable(),
  approvedByUserId: z.string().nullish(),
})

export type Plan = z.infer<typeof PlanSchema>
export type PlanStep = z.infer<typeof PlanStepSchema>
export type PlanReference = z.infer<typeof PlanReferenceSchema>
export type PlanChange = z.infer<typeof PlanChangeSchema>
