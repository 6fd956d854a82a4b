import { z } from 'zod'
import { fitsCharacters, ISO } from './shared.ts'
import { UploadIdSchema } from './upload.ts'

/** Which kind of account signs up, and which company its address belongs to. */
export const SignUpRoutingSchema = z.object({
  /** "personal" for a personal or shared address. */
  kind: z.string(),
  suggested: z.enum(['me', 'company']),
  email: z.string(),
  /** A work address that has already been verified. */
  workEmail: z.string().nullable(),
  company: z
    .object({
      name: z.string().nullable(),
      domain: z.string(),
      /** The domain has an organisation already. */
      existing: z.boolean(),
      /** The account is a member of that organisation. */
      member: z.boolean(),
    })
    .nullable(),
})

export const EmailKindSchema = z.object({ kind: z.enum(['personal', 'company']) })

/** A code was sent to the address. `challenge` identifies this verification. */
export const EmailChallengeSchema = z.object({ email: z.string(), challenge: z.string() })

/** Applies to new passwords only. */
export const PASSWORD_MIN_LENGTH = 8

/** How the account signs in. */
export const SignInFactsSchema = z.object({
  passwordAllowed: z.boolean(),
  hasPassword: z.boolean(),
  passwordSetAt: ISO.nullish(),
  google: z.boolean(),
  ownsCompany: z.boolean(),
})

export const OrganizationSchema = z.object({
  id: z.string().min(1),
  name: z.string(),
  logoUrl: z.string().nullable(),
})

export const TeamMemberSchema = z.object({
  id: z.string(),
  name: z.string(),
  email: z.string(),
  role: z.string().nullish(),
  title: z.string().nullish(),
  status: z.string().nullish(),
  isOwner: z.boolean().default(false),
  initials: z.string().nullish(),
  avatarUrl: z.string().nullish(),
})

export const TeamSchema = z.object({
  members: z.array(TeamMemberSchema),
  total: z.int().nullish(),
  /** Where the team is managed. */
  manageUrl: z.string().nullish(),
})

/** In characters. */
export const MARKETING_RULE_MAX = 4000

/** A rule for the texts of one product, or of all products when `product` is null. */
export const RuleSchema = z.object({
  product: z.string().nullable(),
  /** The response to saving a rule may leave out its text. */
  text: z.string().nullish(),
  updatedAt: ISO.nullish(),
  updatedBy: z.string().nullish(),
})
export const RulesSchema = z.object({ rules: z.array(RuleSchema) })

/** Whether the operator is asked before a run spends credits. */
export const SpendApprovalSchema = z.object({ ask: z.boolean() })

/** The account's logo, or a picture that the operator added for the video editor. */
export const StickerSchema = z.object({
  id: z.string(),
  name: z.string(),
  url: z.string(),
  from: z.enum(['logo', 'upload']),
  width: z.number().nullish(),
  height: z.number().nullish(),
})
export const StickersSchema = z.object({ stickers: z.array(StickerSchema) })

export const STICKER_NAME_MAX = 80

export const AddStickerSchema = z.object({
  uploadId: UploadIdSchema,
  name: z.string().trim().min(1).refine(fitsCharacters(STICKER_NAME_MAX)),
})
export const SetLogoSchema = z.object({ uploadId: UploadIdSchema })

export type SignUpRouting = z.infer<typeof SignUpRoutingSchema>
export type EmailKind = z.infer<typeof EmailKindSchema>['kind']
export type EmailChallenge = z.infer<typeof EmailChallengeSchema>
export type SignInFacts = z.infer<typeof SignInFactsSchema>
export type Organization = z.infer<typeof OrganizationSchema>
export type TeamMember = z.infer<typeof TeamMemberSchema>
export type Team = z.infer<typeof TeamSchema>
export type Rule = z.infer<typeof RuleSchema>
export type SpendApproval = z.infer<typeof SpendApprovalSchema>
export type AddSticker = z.input<typeof AddStickerSchema>
export type Sticker = z.infer<typeof StickerSchema>
