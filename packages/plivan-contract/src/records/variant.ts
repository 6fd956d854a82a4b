import { z } from 'zod'
import { FollowedAdSchema, MadeSchema } from './followed-ad.ts'
import { LIBRARY_CAPTIONS, LIBRARY_MUSIC_STATES } from './media-states.ts'
import { ISO } from './shared.ts'

export const VARIANT_STATUSES = [
  'rendering',
  'pending',
  'approved',
  'declined',
  'skipped',
  'done',
  'failed',
] as const
/** The steps at which a run stops for a review, in their order. The last one makes the videos. */
export const VARIANT_STEPS = ['product_samples', 'images', 'keyframes', 'video'] as const
export type VariantStep = (typeof VARIANT_STEPS)[number]
export const KEYFRAME_ROLES = ['hook', 'product', 'detail', 'end'] as const
export const TAKE_CHECK_KINDS = ['cuts', 'framing', 'product', 'words'] as const

export const VARIANT_PIN_TEXT_MAX = 200
/** The most pins that one note may carry. */
export const VARIANT_PINS_MAX = 20

const PercentSchema = z.number().min(0).max(100)

/** A point on the picture, in percent of its width and height. */
export const VariantPinSchema = z.object({
  x: PercentSchema,
  y: PercentSchema,
  text: z.string().max(VARIANT_PIN_TEXT_MAX).nullish(),
  version: z.int().nullish(),
})

/** An operator's note on a result. */
export const VariantFeedbackSchema = z.object({
  step: z.string(),
  version: z.int(),
  message: z.string(),
  at: ISO,
  pins: z.array(VariantPinSchema).optional(),
})

export const VariantVersionSchema = z.object({
  step: z.string(),
  version: z.int(),
  concept: z.string().nullable(),
  url: z.string().nullable(),
  at: ISO,
  feedback: z.string().nullish(),
})

export const VariantKeyframeSchema = z.object({
  index: z.int().min(1),
  role: z.enum(KEYFRAME_ROLES).default('detail'),
  url: z.string(),
})

/** The categories to choose from when a new product's sample asks for one. */
export const VariantChoicesSchema = z.object({
  label: z.string(),
  options: z.array(z.object({ id: z.string().min(1), label: z.string() })),
  selected: z.string().nullish(),
})

/** Who is on camera. */
export const CastSchema = z.object({
  id: z.string().min(1),
  name: z.string(),
  photoUrl: z.string().nullable(),
  pinned: z.boolean(),
})

export const TakeCheckSchema = z.object({
  reference: z.boolean(),
  checked: z.array(z.enum(TAKE_CHECK_KINDS)).default([]),
  differences: z.array(z.string()).default([]),
})

export const ItemCheckSchema = z.object({ notes: z.array(z.string()) })

/** The Library item that was created when the result was approved. */
export const VariantSavedSchema = z.object({
  assetId: z.string(),
  name: z.string(),
  /** The version that was approved last. It stays valid until another one is approved. */
  version: z.int().min(1).optional(),
  /** Set if the page renamed the item after reading the chat. */
  renamed: z.boolean().optional(),
})

/** One picture or video that a run made. */
export const VariantSchema = z.object({
  id: z.string(),
  ticketId: z.string(),
  position: z.int(),
  /** The working name that the run gave to the result. */
  name: z.string(),
  saved: VariantSavedSchema.nullish(),
  media: z.enum(['image', 'video']),
  /** The step of the run that made it. */
  step: z.string(),
  version: z.int().min(1),
  /** The version that a member chose before the review. If missing, the newest one is in use. */
  inUse: z.int().min(1).nullish(),
  status: z.enum(VARIANT_STATUSES),
  concept: z.string().nullable(),
  url: z.string().nullable(),
  caption: z.enum(LIBRARY_CAPTIONS).optional(),
  music: z.enum(LIBRARY_MUSIC_STATES).optional(),
  error: z.string().nullable(),
  feedback: z.array(VariantFeedbackSchema).default([]),
  history: z.array(VariantVersionSchema).default([]),
  /** What the presenter was supposed to say. */
  script: z.string().nullish(),
  /** What was heard on the take; empty when nobody spoke. */
  transcript: z.string().nullish(),
  keyframeUrl: z.string().nullish(),
  choices: VariantChoicesSchema.nullish(),
  cast: CastSchema.nullish(),
  keyframes: z.array(VariantKeyframeSchema).nullish(),
  takeCheck: TakeCheckSchema.nullish(),
  itemCheck: ItemCheckSchema.nullish(),
  followed: FollowedAdSchema.nullable().default(null),
  made: MadeSchema.nullable().default(null),
  reviewedAt: ISO.nullable(),
  reviewedByUserId: z.string().nullable(),
  createdAt: ISO,
  updatedAt: ISO,
})

export type Variant = z.infer<typeof VariantSchema>
export type VariantStatus = Variant['status']
export type Media = Variant['media']
export type VariantPin = z.infer<typeof VariantPinSchema>
export type VariantFeedback = z.infer<typeof VariantFeedbackSchema>
export type VariantVersion = z.infer<typeof VariantVersionSchema>
export type VariantKeyframe = z.infer<typeof VariantKeyframeSchema>

/** The video's frames in order; a run that drew no storyboard has at most its first frame. */
export function variantKeyframes(
  variant: Pick<Variant, 'keyframes' | 'keyframeUrl'>,
): VariantKeyframe[] {
  const drawn = (variant.keyframes ?? []).filter((frame) => frame.url !== '')
  if (drawn.length > 0) return drawn.sort((a, b) => a.index - b.index)
  return variant.keyframeUrl ? [{ index: 1, role: 'hook', url: variant.keyframeUrl }] : []
}

/** Finds an earlier version of a result. Version numbers start again with each step of the run. */
export const earlierVersion = (
  { step, history }: Pick<Variant, 'step' | 'history'>,
  version: number | null | undefined,
) => history.find((made) => made.step === step && made.version === version)

export const hasStoryboard = (variant: Pick<Variant, 'keyframes' | 'keyframeUrl'>) =>
  variantKeyframes(variant).length > 1

export const variantMusicOf = (variant: Pick<Variant, 'music'>) => variant.music ?? 'none'

export const hasVariantMusicSwitch = (variant: Pick<Variant, 'media' | 'step' | 'music'>) =>
  variant.media === 'video' && variant.step === 'video' && variantMusicOf(variant) !== 'none'

/** The prefix of a product category in the operator's own words. */
export const OTHER_CATEGORY_PREFIX = 'other:'
export const OTHER_CATEGORY_LABEL_MAX = 64

export const isOtherCategory = (value: string | null): value is string =>
  value?.startsWith(OTHER_CATEGORY_PREFIX) ?? false

export const otherCategoryLabel = (value: string | null) =>
  isOtherCategory(value) ? value.slice(OTHER_CATEGORY_PREFIX.length).trim() || null : null
