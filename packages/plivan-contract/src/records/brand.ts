import { z } from 'zod'
import { ISO } from './shared.ts'

/** The server's progress in reading the brand's website. */
export const BRAND_ANALYSIS_STATUSES = ['pending', 'analysing', 'ready', 'failed'] as const
export const BRAND_NAME_MAX = 200
export const BRAND_LINK_MAX = 2048

export const BrandSchema = z.object({
  id: z.string().min(1),
  name: z.string(),
  link: z.string(),
  logoUrl: z.string().nullable(),
  heroUrl: z.string().nullable(),
  /** A screenshot of the site's first screen. */
  shotUrl: z.string().nullable(),
  analysisStatus: z.enum(BRAND_ANALYSIS_STATUSES).default('ready'),
  /** Why the website could not be read, or why nothing was found there. */
  analysisError: z.string().nullable(),
  /**
   * The website that was last read completely. Differs from a changed `link` until that has been
   * read.
   */
  analysedLink: z.string().nullable(),
  createdAt: z.string(),
  updatedAt: z.string(),
})

export const BrandsSchema = z.object({ brands: z.array(BrandSchema) })

export const BrandLink = z
  .string()
  .trim()
  .max(BRAND_LINK_MAX)
  .startsWith('https://')
  .refine((link) => URL.canParse(link))

const BrandName = z.string().trim().min(1).max(BRAND_NAME_MAX)

export const CreateBrandSchema = z.object({ name: BrandName.optional(), link: BrandLink })

export const UpdateBrandSchema = z
  .object({
    name: BrandName.optional(),
    link: BrandLink.optional(),
    /** An upload that becomes the hero picture. */
    heroUploadId: z.string().trim().min(1).optional(),
  })
  .refine((changes) => changes.name ?? changes.link ?? changes.heroUploadId, 'Nothing to change')

/** The account's own brand, which is managed on the maker's website. */
export const BrandProfileSchema = z.object({
  name: z.string().nullish(),
  tagline: z.string().nullish(),
  category: z.string().nullish(),
  about: z.string().nullish(),
  logoUrl: z.string().nullish(),
  /** Where the profile is edited. */
  manageUrl: z.string().nullish(),
  timeZone: z.string().nullish(),
  website: z.string().nullish(),
  address: z.string().nullish(),
  /** The countries that the shop sells to. */
  markets: z.array(z.string()).nullish(),
})

export const LOGO_OPTIONS_COUNT = 4
export const LogoOptionSchema = z.object({ id: z.string().min(1), url: z.string().min(1) })
export const LogoOptionsSchema = z.object({
  prompt: z.string(),
  generatedAt: ISO,
  options: z.array(LogoOptionSchema).max(LOGO_OPTIONS_COUNT),
})
export const ChooseLogoSchema = z.object({ id: z.string().trim().min(1).max(64) })

export type Brand = z.infer<typeof BrandSchema>
export type BrandAnalysisStatus = Brand['analysisStatus']
export type BrandProfile = z.infer<typeof BrandProfileSchema>
export type CreateBrand = z.input<typeof CreateBrandSchema>
export type UpdateBrand = z.input<typeof UpdateBrandSchema>

const PROFILE_PARTS = [
  ['tagline', 'tagline'],
  ['category', 'category'],
  ['about', 'about'],
  ['logo', 'logoUrl'],
] as const
export type BrandProfileGap = (typeof PROFILE_PARTS)[number][0]

/** What the account's brand profile still lacks. */
export const brandProfileGaps = (profile: BrandProfile): BrandProfileGap[] =>
  PROFILE_PARTS.filter(([, field]) => !profile[field]?.trim()).map(([part]) => part)
