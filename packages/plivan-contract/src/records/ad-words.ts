import { z } from 'zod'

/** How many names, headlines and texts one answer suggests. */
export const AD_WORDS_COUNT = 3
export const AD_HEADLINE_SUGGESTION_MAX = 40
/** Meta truncates longer texts. */
export const AD_TEXT_SUGGESTION_MAX = 125
export const AD_NAME_SUGGESTION_MAX = 50
export const AD_WORDS_CREATIVE_ID_MAX = 80
export const AD_WORDS_TITLE_MAX = 200
export const AD_WORDS_VIDEO_TYPE_MAX = 60
export const AD_WORDS_PRODUCT_MAX = 191
export const AD_WORDS_PRODUCT_NAME_MAX = 200
export const AD_WORDS_PAGE_MAX = 2000
export const AD_WORDS_PLACEMENT_MAX = 120
export const AD_WORDS_AUDIENCE_MAX = 300
export const AD_WORDS_TIME_ZONE_MAX = 64
export const AD_WORDS_EXCLUDE_MAX = 60
export const AD_WORDS_EXCLUDE_LINE_MAX = 2000
export const AD_WORDS_CONTEXT_MAX = 300
export const AD_COPY_VARIANTS_MAX = 6
export const AD_COPY_TEXT_MAX = 2000
export const AD_COPY_DESCRIPTION_MAX = 255

/** The angles of a brand's own copy. */
export const AD_COPY_ANGLES = [
  'short-core',
  'proven-hook',
  'gift-for-someone',
  'emotional/memorial',
  'reaction',
  'urgency/last-day',
  'seasonal',
  'us-vs-them',
] as const

/** Words and the day they were written for: "summer mug (jul 4)". */
export const AD_NAME_SUGGESTION_PATTERN =
  /^\S(?:.*\S)? \((?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec) (?:[1-9]|[12]\d|3[01])\)$/

const text = (max: number) => z.string().trim().max(max).optional()

export const AdWordsRequestSchema = z.object({
  /** A Library item, whose video the server reads. For other ids, `title` is used. */
  creativeId: z.string().trim().min(1).max(AD_WORDS_CREATIVE_ID_MAX),
  title: text(AD_WORDS_TITLE_MAX),
  videoType: text(AD_WORDS_VIDEO_TYPE_MAX),
  product: text(AD_WORDS_PRODUCT_MAX),
  productName: text(AD_WORDS_PRODUCT_NAME_MAX),
  productPage: text(AD_WORDS_PAGE_MAX),
  placement: text(AD_WORDS_PLACEMENT_MAX),
  audience: text(AD_WORDS_AUDIENCE_MAX),
  /** The time zone that decides the day in the ad names. */
  timeZone: text(AD_WORDS_TIME_ZONE_MAX),
  /** Lines that the answer must not repeat; empty ones are skipped. */
  exclude: z
    .array(z.string().trim().max(AD_WORDS_EXCLUDE_LINE_MAX))
    .max(AD_WORDS_EXCLUDE_MAX)
    .default([]),
  /** The Page that the ad posts as. Only used together with `variants`. */
  pageId: z
    .string()
    .trim()
    .regex(/^\d{1,64}$/)
    .optional(),
  /** A current event, in the operator's words. */
  context: text(AD_WORDS_CONTEXT_MAX),
  /** Requests the copy of the brand that the Page belongs to. Other Pages get general texts. */
  variants: z.boolean().optional(),
})

const HeadlineSchema = z.string().min(1).max(AD_HEADLINE_SUGGESTION_MAX)
const CopyTextSchema = z.string().min(1).max(AD_COPY_TEXT_MAX)

export const AdCopyVariantSchema = z.object({
  angle: z.enum(AD_COPY_ANGLES),
  text: CopyTextSchema,
  headline: HeadlineSchema,
  description: z.string().max(AD_COPY_DESCRIPTION_MAX),
})

export const AdWordsAnswerSchema = z
  .object({
    names: z
      .array(z.string().min(1).max(AD_NAME_SUGGESTION_MAX).regex(AD_NAME_SUGGESTION_PATTERN))
      .length(AD_WORDS_COUNT),
    headlines: z.array(HeadlineSchema).min(1).max(AD_COPY_VARIANTS_MAX),
    texts: z.array(CopyTextSchema).min(1).max(AD_COPY_VARIANTS_MAX),
    descriptions: z
      .array(z.string().min(1).max(AD_COPY_DESCRIPTION_MAX))
      .max(AD_COPY_VARIANTS_MAX)
      .default([]),
    /** The brand's own copy; empty if the answer has general texts. */
    variants: z.array(AdCopyVariantSchema).max(AD_COPY_VARIANTS_MAX).default([]),
    /** The day as it appears in the names. */
    date: z.string().min(1),
    videoType: z.string().nullable(),
    product: z.string().nullable(),
    offer: z.string().nullable(),
    /** Whether the video's script was read, not only its title. */
    fromScript: z.boolean(),
    brand: z.string().nullable().default(null),
    phase: z.string().nullable().default(null),
  })
  .refine(
    ({ variants, headlines, texts }) =>
      variants.length > 0 ||
      (headlines.length === AD_WORDS_COUNT && texts.length === AD_WORDS_COUNT),
    'three headlines and three texts',
  )
  .refine(
    ({ variants, texts }) =>
      variants.length > 0 || texts.every((line) => line.length <= AD_TEXT_SUGGESTION_MAX),
    "a text past Meta's cut",
  )

/** What the organisation's ads may say, and which websites they may link to. */
export const AdCopyConfigSchema = z.object({
  /** The only offer that ads may mention; empty if there is none. */
  offer: z.string(),
  hookMax: z.number(),
  headlineMax: z.number(),
  descriptionMax: z.number(),
  banned: z.array(z.object({ label: z.string(), terms: z.array(z.string()) })),
  vocabulary: z.array(
    z.object({ product: z.array(z.string()), never: z.array(z.string()), note: z.string() }),
  ),
  brands: z.array(
    z.object({
      key: z.string(),
      name: z.string(),
      domains: z.array(z.string()),
      allowedLinkDomains: z.array(z.string()),
      pageIds: z.array(z.string()),
      defaultLink: z.string().nullish(),
      /** Missing if the brand has no rule on emoji. */
      emoji: z.array(z.string()).nullish(),
      noExclamation: z.boolean().default(false),
      lowercase: z.boolean().default(false),
      banned: z.array(z.string()).default([]),
    }),
  ),
})

export type AdWordsRequest = z.input<typeof AdWordsRequestSchema>
export type AdWordsAnswer = z.infer<typeof AdWordsAnswerSchema>
export type AdCopyVariant = z.infer<typeof AdCopyVariantSchema>
export type AdCopyConfig = z.infer<typeof AdCopyConfigSchema>
