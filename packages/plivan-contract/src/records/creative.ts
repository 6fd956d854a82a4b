import { z } from 'zod'

export const SCRIPTS_COUNT_MAX = 10
export const SCRIPTS_FORMATS_MAX = 8
export const SCRIPT_INSTRUCTION_MAX = 1000
export const SCRIPT_FIELD_MAX = 2000
export const SCRIPT_SECONDS_MIN = 5
export const SCRIPT_SECONDS_MAX = 60
/** Longer slugs are truncated, but still identify their product. */
export const SCRIPT_PRODUCT_MAX = 80
export const SCRIPT_OWN_TYPE_MAX = 200
export const SCRIPT_THEME_MAX = 200
export const SCRIPT_ORDER_BY_MAX = 40
export const SCRIPT_INDUSTRY_MAX = 60
export const SCRIPT_FORMAT_ID = /^[a-z][a-z0-9_]{0,59}$/
export const TASK_TITLE_MAX = 200
export const TASK_BRIEF_MAX = 4000
export const TASK_STEPS_COUNT = 3

const VideoTypeIdSchema = z.string().trim().regex(SCRIPT_FORMAT_ID, 'must be a video type id')

/** The script of an ad video. */
export const ScriptSchema = z.object({
  /** The video type it was written for. */
  format: z.string(),
  angle: z.string(),
  hook: z.string(),
  body: z.string(),
  callToAction: z.string(),
  /** Says how the video will differ from what its type promises. */
  instead: z.string().optional(),
})

/** A script that the operator wants to change. */
export const ScriptInputSchema = z.object({
  format: z.string().max(SCRIPT_FIELD_MAX).optional(),
  angle: z.string().max(SCRIPT_FIELD_MAX).optional(),
  hook: z.string().trim().min(1).max(SCRIPT_FIELD_MAX),
  body: z.string().trim().min(1).max(SCRIPT_FIELD_MAX),
  callToAction: z.string().max(SCRIPT_FIELD_MAX).optional(),
})

/** A video type in the operator's own words. */
export const OwnVideoTypeSchema = z.object({
  id: VideoTypeIdSchema,
  description: z.string().trim().min(1).max(SCRIPT_OWN_TYPE_MAX),
})

export const ScriptsRequestSchema = z
  .object({
    product: z.string().trim().min(1).max(SCRIPT_PRODUCT_MAX),
    /** If this is empty, the service chooses the types. */
    formats: z.array(VideoTypeIdSchema).max(SCRIPTS_FORMATS_MAX).default([]),
    ownTypes: z.array(OwnVideoTypeSchema).max(SCRIPTS_FORMATS_MAX).default([]),
    /**
     * For each entry of `formats`, whether a voice speaks. If not, the script consists of short
     * lines on the screen.
     */
    sounds: z
      .array(z.enum(['talk', 'none']))
      .max(SCRIPTS_FORMATS_MAX)
      .optional(),
    count: z.int().min(1).max(SCRIPTS_COUNT_MAX).default(3),
    previous: z.array(ScriptInputSchema).max(SCRIPTS_COUNT_MAX).default([]),
    /** What to change in `previous`. */
    instruction: z.string().trim().max(SCRIPT_INSTRUCTION_MAX).optional(),
    seconds: z.int().min(SCRIPT_SECONDS_MIN).max(SCRIPT_SECONDS_MAX).optional(),
    theme: z.string().trim().min(1).max(SCRIPT_THEME_MAX).optional(),
    orderBy: z.string().trim().min(1).max(SCRIPT_ORDER_BY_MAX).optional(),
    industry: z.string().trim().min(1).max(SCRIPT_INDUSTRY_MAX).optional(),
  })
  .refine((body) => !body.instruction || body.previous.length > 0, {
    path: ['instruction'],
    message: 'An instruction needs the scripts it changes in `previous`',
  })
  .refine((body) => !body.orderBy || body.theme, {
    path: ['orderBy'],
    message: 'An order-by day needs the theme it is for',
  })

export const ScriptsAnswerSchema = z.object({ product: z.string(), scripts: z.array(ScriptSchema) })

export const DraftStepsRequestSchema = z.object({
  title: z.string().trim().min(1).max(TASK_TITLE_MAX),
  brief: z.string().trim().max(TASK_BRIEF_MAX).optional(),
})
export const DraftStepsAnswerSchema = z.object({
  title: z.string(),
  steps: z.array(z.string()).length(TASK_STEPS_COUNT),
})

/** Asks for a stronger primary text, with opening lines to choose from. */
export const StrongerRequestSchema = z.object({
  text: z.string().max(2000),
  headline: z.string().max(300).optional(),
  description: z.string().max(300).optional(),
  productName: z.string().max(300).optional(),
  pageId: z
    .string()
    .regex(/^\d{1,64}$/)
    .optional(),
})
export const StrongerAnswerSchema = z.object({ text: z.string(), hooks: z.array(z.string()) })

export type Script = z.infer<typeof ScriptSchema>
export type ScriptInput = z.infer<typeof ScriptInputSchema>
export type ScriptsRequest = z.input<typeof ScriptsRequestSchema>
export type ScriptsAnswer = z.infer<typeof ScriptsAnswerSchema>
export type StrongerRequest = z.input<typeof StrongerRequestSchema>
export type StrongerAnswer = z.infer<typeof StrongerAnswerSchema>
