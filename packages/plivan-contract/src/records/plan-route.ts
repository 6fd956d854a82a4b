import { z } from 'zod'

export const PLAN_ROUTE_KINDS = ['this_ad', 'more_like_it', 'repeat_prompt', 'make_ads'] as const
/** What decided a part of the route: the operator's words or the default. */
export const PLAN_ROUTE_SOURCES = ['words', 'default'] as const
export const PLAN_ROUTE_STEP_VALUES = ['run', 'skip'] as const
export const PLAN_ROUTE_STOP_VALUES = ['stop', 'skip'] as const
export const PLAN_ROUTE_WORDS = ['ad', 'own', 'prompt'] as const
export const PLAN_ROUTE_LENGTHS = ['ad', 'default', 'prompt'] as const
export const PLAN_ROUTE_ON_UNUSABLE_AD = ['stop', 'useOthers'] as const

const from = z.enum(PLAN_ROUTE_SOURCES)
/** What replaces a step that is left out. */
const fill = z.string().min(1).optional()

export const PlanRouteStepCellSchema = z.strictObject({
  do: z.enum(PLAN_ROUTE_STEP_VALUES),
  fill,
  from,
})
export const PlanRouteStopCellSchema = z.strictObject({
  do: z.enum(PLAN_ROUTE_STOP_VALUES),
  fill,
  from,
})

const step = PlanRouteStepCellSchema.optional()
const stop = PlanRouteStopCellSchema.optional()

/** Which steps the run carries out and which it skips. Unknown fields are refused, not dropped. */
export const PlanRouteSchema = z.strictObject({
  kind: z.enum(PLAN_ROUTE_KINDS),
  research: step,
  concept: step,
  reshapingChecks: step,
  midRunQuestions: step,
  filesQuestion: step,
  personQuestion: step,
  keyFramesStop: stop,
  videoReview: stop,
  words: z.strictObject({ use: z.enum(PLAN_ROUTE_WORDS), from }).optional(),
  length: z.strictObject({ use: z.enum(PLAN_ROUTE_LENGTHS), from }).optional(),
  onUnusableAd: z.strictObject({ use: z.enum(PLAN_ROUTE_ON_UNUSABLE_AD), from }).optional(),
})

export type PlanRoute = z.infer<typeof PlanRouteSchema>
